import { parsePhoneNumberFromString } from "libphonenumber-js/max";

/** The dial code comes with its "+". */
export const validatePhoneNumber = (dialCode: string, nationalNumber: string) => {
  if (dialCode === "+65" && nationalNumber.length > 8) return false;
  const phone = parsePhoneNumberFromString(dialCode + nationalNumber);
  return phone !== undefined && `+${phone.countryCallingCode}` === dialCode && phone.isValid();
};

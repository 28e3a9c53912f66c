import { Image, StyleSheet } from "react-native";

import { configService } from "../../core/api/domains";
import { useCompanyWithKeys } from "../../core/company/company";
import { convertSize } from "../../core/device";
import { isDarkTheme, useTheme } from "../../core/theme/theme";
import { EDataTestId } from "../../ui/testIds";

export function CompanyLogo() {
  const { theme } = useTheme();
  const { company, loading } = useCompanyWithKeys(["company", "loading"]);
  const path = isDarkTheme(theme.scheme) ? company?.logoDarkThemePath : company?.logoPath;
  if (!path || loading) return null;
  return (
    <Image
      source={{ uri: `${configService.getCurrentStaticDomain()}/${path}` }}
      resizeMode="contain"
      aria-label={company?.name}
      testID={EDataTestId.LOGIN_COMPANY_LOGO}
      style={styles.logo}
    />
  );
}

const styles = StyleSheet.create({ logo: { width: "100%", height: convertSize(104) } });

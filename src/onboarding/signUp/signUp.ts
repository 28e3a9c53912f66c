import { resultOf, withData } from "../../core/api/result";
import type { Result } from "../../core/api/result";
import { Service, useService } from "../../core/state/service";
import { SingleFlight } from "../../core/state/singleFlight";
import { ECrmType, EOTPType } from "../../model/session";
import { requestOtp } from "../../session/authAPI";
import type { OtpRequestResult } from "../../session/authAPI";
import { signUp } from "../onboardingAPI";
import type { SignUpRequest, SignUpResult } from "../onboardingAPI";

const crmType = ECrmType.DOZOVUDUR;

/** Registers a live account with the broker's customer system. Addresses go out as typed. */
class SignUpContext extends Service<{ submitting: boolean; requestOtpLoading: boolean }> {
  private readonly requestingOtp = new SingleFlight<Result<OtpRequestResult>>();
  private readonly registering = new SingleFlight<Result<SignUpResult>>();

  constructor() {
    super();
    this.context = { submitting: false, requestOtpLoading: false };
  }

  requestOtp(email: string): Promise<Result<OtpRequestResult>> {
    return this.requestingOtp.run(async () => {
      this.context.requestOtpLoading = true;
      const result = await resultOf(requestOtp({ email, type: EOTPType.EMAIL, crmType }));
      this.context.requestOtpLoading = false;
      return withData(result);
    });
  }

  submit(values: Omit<SignUpRequest, "crmType">): Promise<Result<SignUpResult>> {
    const { customerType, countryId, email, password, otp } = values;
    return this.registering.run(async () => {
      this.context.submitting = true;
      const result = await resultOf(
        signUp({ customerType, countryId, email, password, otp, crmType }),
      );
      this.context.submitting = false;
      return withData(result);
    });
  }
}

export const signUpService = new SignUpContext();

export const useSignUp = () => useService(signUpService, (context) => context);

import { answerWith } from "../../../scripts/jest/answers";
import { signUpService } from "./signUp";

const REGISTER = "/api/auth/v1/register";
const values = { customerType: 1, countryId: 1, email: "lee@example.com", otp: "1" } as const;
const register = () => signUpService.submit({ ...values, password: "Secret1" });

test.each([
  ["https://example.com/next", "https://example.com/next"],
  [true, undefined],
  [{ url: "https://example.com/next" }, undefined],
])("a client who is registered reads so when the reply brings %j", async (result, nextPage) => {
  answerWith(REGISTER, { code: "200", result });
  expect(await register()).toMatchObject({ success: true, data: { nextPage } });
});

test("a reply without a result is a failure", async () => {
  answerWith(REGISTER, { code: "200", result: null });
  expect(await register()).toMatchObject({ success: false, message: "Unexpected error" });
});

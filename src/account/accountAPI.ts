import { ApiRequest } from "../core/api/request";
import { aText } from "../core/api/shapes";
import type { EPasswordType } from "../model/session";

export interface LinkAccountRequest {
  metatraderId: number;
  password: string;
}

const LINK = "/api/account/link/v1";

export const linkAccountAPI = {
  link: (body: LinkAccountRequest) => ApiRequest.post(LINK, body),
  /** Renews a link that has expired, or whose account has another password now. */
  verify: (body: LinkAccountRequest) => ApiRequest.post(`${LINK}/verify`, body),
  remove: (params: { metatraderId: number; passwordType: EPasswordType; serverId?: number }) =>
    ApiRequest.delete(LINK, { params }),
};

export const demoSignupUrl = () => ApiRequest.get("/api/signup/v1/url/demo", { expects: aText });

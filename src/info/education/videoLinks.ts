import { buildSettings } from "../../platform/buildSettings";

/** The addresses of the service that hosts the broker's videos. */
export interface VideoService {
  mainUrl?: string;
  shortLinkUrl?: string;
}

const configured: VideoService = {
  mainUrl: buildSettings.VIDEO_SERVICE_URL,
  shortLinkUrl: buildSettings.VIDEO_SHORT_LINK_URL,
};

const NEVER = "(?!)";

/** The domain as a pattern. Links come with and without "www." */
const domainOf = (url: string | undefined) =>
  url ? new URL(url).host.replace(/^www\./, "").replace(/[.[\]]/g, "\\$&") : NEVER;

/** After a longer path, after "embed/" and its kin, or as the parameter "v". */
const BEFORE_ID = String.raw`(?:[^/\s]+/\S+/|(?:v|embed|shorts|e)/|\S*?[?&]v=)`;

/** Empty where the link holds none. */
export function getYoutubeVideoId(link: string, { mainUrl, shortLinkUrl } = configured) {
  const main = `${domainOf(mainUrl)}/${BEFORE_ID}`;
  const short = `${domainOf(shortLinkUrl)}/`;
  return new RegExp(String.raw`(?:${main}|${short})([\w-]{11})`).exec(link)?.[1] ?? "";
}

/** Nothing of the link but its id goes into the address that the app loads. */
export function playerAddressOf(link: string, service = configured) {
  const id = getYoutubeVideoId(link, service);
  return id && service.mainUrl ? `${service.mainUrl}/embed/${id}` : undefined;
}

import { ApiRequest } from "../../core/api/request";
import { aTidiedList, aText } from "../../core/api/shapes";

/** The capital initials are the news service's. */
export interface NewsItem {
  Id?: number;
  Date: string;
  Title?: string;
  Summary?: string;
  AuthorName?: string;
  ImageSmall?: string;
  /** From outside: only `HTMLRenderer` may show it. */
  HtmlContent?: string;
}

/** The newest `numberOfNews` up to that moment: there are no pages. */
export const news = (
  params: { numberOfNews: number; endTimestamp: number },
  signal?: AbortSignal,
) =>
  ApiRequest.get("/api/plugin/v1/news", {
    params,
    signal,
    expects: aTidiedList<NewsItem>({
      Title: aText,
      Summary: aText,
      AuthorName: aText,
      ImageSmall: aText,
      HtmlContent: aText,
    }),
  });

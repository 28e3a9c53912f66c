import { ApiRequest } from "../../../core/api/request";
import { aListOf, aTidiedList, aRecord, aText } from "../../../core/api/shapes";

/** A picture or a video. */
export interface FeatureMedium {
  s3FullPath?: string;
}

interface FeatureDescription {
  header?: string;
  /** One line each, with bold runs between asterisks. */
  descriptions?: string[];
}

interface FeatureContent {
  featureMediaList?: FeatureMedium[];
  /** Each belongs to the line at its place. */
  featureIconList?: FeatureMedium[];
  /** Only the first is shown. */
  descriptionList?: FeatureDescription[];
  /** Milliseconds for each picture; without it they don't move on. */
  duration?: number;
}

export interface FeatureAnnouncementRecord {
  id: number;
  content?: FeatureContent;
}

const PATH = "/api/config/v1/feature/announcements";

const aMediaList = aTidiedList<FeatureMedium>({ s3FullPath: aText });

const aContent = aRecord<FeatureContent>({
  featureMediaList: aMediaList,
  featureIconList: aMediaList,
  descriptionList: aTidiedList<FeatureDescription>({
    header: aText,
    descriptions: aListOf(aText),
  }),
});

/** Those that the user hasn't read. */
export const getAnnouncements = (params: { language: string | undefined }) =>
  ApiRequest.get(PATH, {
    params,
    expects: aTidiedList<FeatureAnnouncementRecord>({ content: aContent }),
  });

/** Marks it as read. */
export const updateAnnouncements = (params: { id: number }) =>
  ApiRequest.patch(PATH, undefined, { params });

/** A type of issue, and the categories offered under it. A category may have blanks around it. */
export interface SupportTopic {
  type: string;
  categories?: { category?: string }[];
}

export interface SupportTicket {
  serviceRequestId: number;
  category: string;
  type: string;
  status: string;
  /** As it is shown: "05 Aug 2026 03:07 PM" */
  date: string;
}

export interface SupportTicketActivity {
  date: string;
  remark: string;
}

/** In 16-bit units, as a text field counts. */
export const SUPPORT_COMMENT_MAX_LENGTH = 1500;

import { ApiRequest } from "../../core/api/request";
import { aTidiedList, aText } from "../../core/api/shapes";
import type { SupportTicket, SupportTicketActivity, SupportTopic } from "../../model/support";
import type { PickedPhoto } from "../../platform/photoPicker";

const TICKET = "/api/support/v1/ticket";

export const supportCategories = (signal?: AbortSignal) =>
  ApiRequest.get("/api/support/v1/category", {
    signal,
    expects: aTidiedList<SupportTopic>({
      type: aText,
      categories: aTidiedList<{ category: string }>({ category: aText }),
    }),
  });

export const supportTicketAPI = {
  getTickets: (signal?: AbortSignal) =>
    ApiRequest.get(TICKET, {
      signal,
      expects: aTidiedList<SupportTicket>({
        category: aText,
        type: aText,
        status: aText,
        date: aText,
      }),
    }),
  getTicketActivity: (params: { serviceRequestId: number }, signal?: AbortSignal) =>
    ApiRequest.get(`${TICKET}/activity`, {
      params,
      signal,
      expects: aTidiedList<SupportTicketActivity>({ date: aText, remark: aText }),
    }),
  createTicket: (body: FormData) => ApiRequest.post(TICKET, body),
  updateTicket: (body: FormData) => ApiRequest.patch(TICKET, body),
};

export interface NewTicket {
  category: string;
  description: string;
  type: string;
  fileAttachment: PickedPhoto | undefined;
}

export interface TicketComment {
  activity: string;
  fileAttachment: PickedPhoto | undefined;
}

function formOf(fields: Record<string, string | number | undefined>, photo?: PickedPhoto) {
  const form = new FormData();
  for (const [name, value = ""] of Object.entries(fields)) form.append(name, String(value));
  photo?.appendTo(form, "multipartFile");
  return form;
}

export const convertNewTicketFormData = ({
  category,
  description,
  type,
  fileAttachment,
}: NewTicket) => formOf({ category, description, type }, fileAttachment);

export const convertIssueActivityFormData = ({
  activity,
  category,
  serviceRequestId,
  status,
  type,
  fileAttachment,
}: SupportTicket & TicketComment) =>
  formOf({ activity, category, serviceRequestId, status, type }, fileAttachment);

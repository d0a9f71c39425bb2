import { clock } from '../../../async/clock';
import { filled, from, int, type RecordOf, record, text, textOrNull, trimmed } from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import { readInteractionMeta } from './interaction-meta';

/** What the message centre sorts by, in the order in which it shows them. */
export const messageCenterCategories = ['SYSTEM', 'CUSTOMER_SERVICE', 'CHAT', 'INTERACTION'] as const;
export type MessageCenterCategory = (typeof messageCenterCategories)[number];

export function categoryOf(code: unknown): MessageCenterCategory | null {
  const name = trimmed(code);
  return messageCenterCategories.find((category) => category === name) ?? null;
}

/** One thing that the service tells the user. Its texts may be anything, and so may where it leads. */
export const AppNotificationItem = record({
  id: text,
  category: (value): MessageCenterCategory => categoryOf(value) ?? 'SYSTEM',
  categoryName: textOrNull,
  sourceType: textOrNull,
  sourceName: textOrNull,
  bizId: from(['bizId', 'biz_id'], textOrNull),
  orderNumber: from(['orderNumber', 'order_number'], textOrNull),
  title: text,
  summary: text,
  /** HTML, or plain text. */
  content: textOrNull,
  /** `APP_ROUTE`, `BIZ_DETAIL`, `H5` or `NONE`, in any case; `jumpPayload` is a word, an address or JSON. */
  jumpType: from(['jumpType', 'jump_type'], textOrNull),
  jumpPayload: from(['jumpPayload', 'jump_payload'], filled),
  /** JSON. */
  ext: filled,
  interactionMeta: (_, json) => readInteractionMeta(json),
  /** 0 unread, 1 read, -1 for something that has been deleted. */
  readStatus: int,
  createTime: (value) => parseBackendDateTime(value) ?? new Date(clock.now()),
  readTime: parseBackendDateTime,
});
export type AppNotificationItem = RecordOf<typeof AppNotificationItem>;

/** What an edit of the chat's input leaves there. An input method's words come here when they are finished. */
import type { InputFormatter } from '@/uikit/form/input/input-formatters';
import {
  type TextEditingController,
  type TextEditingValue,
  withCaret,
} from '@/uikit/form/input/text-editing-controller';
import { LiveChatInputLength } from '../../../chat/domain/live-chat-input-length';
import { deleteMentionsWhole } from '../../../chat/domain/mentions';

/** Whoever deletes into a mention deletes all of it. */
export const keepMentionsWhole: InputFormatter = (before, after) => {
  const deleted = deletedBetween(before, after);
  if (!deleted) return after;
  const isSelection = before.selection.start !== before.selection.end || deleted.end - deleted.start > 1;
  const whole = deleteMentionsWhole(before.text, deleted, isSelection);
  if (!whole) return after;
  return withCaret(before.text.slice(0, whole.start) + before.text.slice(whole.end), whole.start);
};

/** Null for an edit that also writes something. */
function deletedBetween(before: TextEditingValue, after: TextEditingValue) {
  const { start } = after.selection;
  const end = start + before.text.length - after.text.length;
  const isDeletion = end > start && before.text.slice(0, start) + before.text.slice(end) === after.text;
  return isDeletion ? { start, end } : null;
}

/** `tell` hears of what was too long. */
export const keepToLength =
  (tell: () => void): InputFormatter =>
  (_, after) => {
    const text = LiveChatInputLength.truncate(after.text);
    if (text === after.text) return after;
    tell();
    return withCaret(text, Math.min(after.selection.end, text.length));
  };

/** At the caret, as a whole or not at all. Answers whether there was room. */
export function insertWhole(draft: TextEditingController, piece: string): boolean {
  const before = draft.value;
  draft.insert(piece);
  const isFitting = LiveChatInputLength.truncate(draft.text) === draft.text;
  if (!isFitting) draft.value = before;
  return isFitting;
}

/**
 * Takes the text out at once, and puts it back when it can't be sent. What has been written meanwhile stays, and follows it
 * where there is room for both; otherwise the text comes back as soon as the field is empty. Answers whether nothing is left
 * to write.
 */
export async function sendDraft(
  draft: TextEditingController,
  send: (text: string) => Promise<boolean>,
): Promise<boolean> {
  const text = LiveChatInputLength.truncate(draft.text.trim());
  if (!text) return false;
  const before = draft.value;
  draft.text = '';
  const isSent = await send(text);
  const next = draft.text;
  if (isSent) return next === '';
  const both = `${text} ${next}`;
  if (next === '') draft.value = before;
  else if (LiveChatInputLength.truncate(both) === both) draft.text = both;
  else putBackWhenEmpty(draft, before);
  return false;
}

function putBackWhenEmpty(draft: TextEditingController, unsent: TextEditingValue): void {
  const stop = draft.listen(() => {
    if (draft.text !== '' || draft.isComposing) return;
    stop();
    draft.value = unsent;
  });
}

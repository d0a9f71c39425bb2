import { useEffect, useState } from 'react';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { provide } from '@/core/state/provider';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { currentUserIdProvider } from '../../account/current-user-id';
import { useChatInput } from '../../chat/input/use-chat-input';

/** By writer and target: whoever signs in again after their session has ended finds them, too. */
const unsentWordsProvider = provide('unsentWordsProvider', () => new Map<string, string>(), { keep: 'app' });

/**
 * The input of a composer. Over a weak line nobody waits until a comment is out: what failed after its composer had been
 * closed (`keepWords`) stands in the next one.
 */
export function useCommentInput({ type, targetId }: CommunityTarget) {
  const unsent = useHandle(unsentWordsProvider);
  const writer = useWatch(currentUserIdProvider);
  const key = `${writer}/${type}/${targetId}`;
  const [text] = useState(() => new TextEditingController());
  // Anew for whoever signs in only to write.
  useEffect(() => {
    if (text.text) return;
    text.text = unsent.get(key) ?? '';
    unsent.delete(key);
  }, [text, unsent, key]);
  return { input: useChatInput(text), keepWords: () => writer && unsent.set(key, text.text) };
}

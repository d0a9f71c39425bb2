import { useEffect, useState } from 'react';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { provide } from '@/core/state/provider';
import { useHandle } from '@/core/state/react-binding';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useChatInput } from '../../chat/input/use-chat-input';

/** By target. */
const unsentWordsProvider = provide('unsentWordsProvider', () => new Map<string, string>(), {
  keep: 'account',
});

/**
 * The input of a composer. Over a weak line nobody waits until a comment is out: what failed after its composer had been
 * closed (`keepWords`) stands in the next one.
 */
export function useCommentInput({ type, targetId }: CommunityTarget) {
  const unsent = useHandle(unsentWordsProvider);
  const key = `${type}/${targetId}`;
  const [text] = useState(() => new TextEditingController(unsent.get(key)));
  useEffect(() => void unsent.delete(key), [unsent, key]);
  return { input: useChatInput(text), keepWords: () => unsent.set(key, text.text) };
}

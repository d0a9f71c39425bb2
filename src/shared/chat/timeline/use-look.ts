import { useEffect } from 'react';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { useWatch } from '@/core/state/react-binding';
import { useCovered } from '@/router/use-screen';

/** Tells a conversation whether the user has it before them: nothing lies over its page, and the app is in front. */
export function useLook(conversation: { look(isSeen: boolean): void }): void {
  const isCovered = useCovered();
  const isInFront = useWatch(inForegroundProvider);
  const isSeen = !isCovered && isInFront;
  useEffect(() => {
    conversation.look(isSeen);
    return () => conversation.look(false);
  }, [conversation, isSeen]);
}

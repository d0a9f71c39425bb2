import { useState, useSyncExternalStore } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { keyboardServiceProvider } from './keyboard-service';
import { type MvChatBottom, MvChatBottomContainerController } from './mv-chat-bottom-container-controller';

/** An input of a chat, for the component that it belongs to. */
export function useChatInput(): MvChatBottomContainerController {
  const keyboard = useHandle(keyboardServiceProvider);
  const [input] = useState(() => new MvChatBottomContainerController(keyboard));
  return input;
}

/** What stands beneath the input now. */
export function useChatBottom(input: MvChatBottomContainerController): MvChatBottom {
  return useSyncExternalStore(input.listen, () => input.value);
}

/** What the input's field needs: spread it onto an `MvInput` in the adapter. */
export function useChatField(input: MvChatBottomContainerController) {
  useChatBottom(input);
  return { controller: input.text, focusNode: input.focusNode, suppressKeyboard: input.isPanelShown };
}

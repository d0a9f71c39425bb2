import { useState, useSyncExternalStore } from 'react';
import { useHandle } from '@/core/state/react-binding';
import type { FocusNode } from '@/uikit/form/input/focus-node';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { keyboardServiceProvider } from './keyboard-service';
import { type MvChatBottom, MvChatBottomContainerController } from './mv-chat-bottom-container-controller';

/** An input of a chat, for the component that it belongs to. `text` and `focusNode`: of fields that are somebody else's. */
export function useChatInput(
  text?: TextEditingController,
  focusNode?: FocusNode,
): MvChatBottomContainerController {
  const keyboard = useHandle(keyboardServiceProvider);
  const [input] = useState(() => new MvChatBottomContainerController(keyboard, text, focusNode));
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

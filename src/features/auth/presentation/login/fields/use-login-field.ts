import { useEffect, useState } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import type { FieldRule } from '../../../domain/login-field-rules';
import { loginProvider } from '../login-notifier';

/** One field of a sign-in form: what is typed, the focus, and what is wrong with it. */
export interface LoginField {
  readonly controller: TextEditingController;
  readonly focusNode: FocusNode;
  readonly error: string | null;
  readonly isEmpty: boolean;
  /** Without blanks around it. */
  read(): string;
  fill(text: string): void;
  /** Shows what is wrong, and answers whether nothing is. */
  check(): boolean;
  /** Whoever writes on has seen what was wrong, here and with the last sign-in. */
  changed(): void;
}

/** Whoever leaves a field learns what is wrong in it. */
export function useLoginField(rule: FieldRule): LoginField {
  const login = useHandle(loginProvider);
  const [{ controller, focusNode }] = useState(() => ({
    controller: new TextEditingController(),
    focusNode: new FocusNode(),
  }));
  const [error, setError] = useState<string | null>(null);
  const isEmpty = useTextEditing(controller, ({ text }) => text.trim() === '');
  useEffect(
    () => focusNode.listen(() => focusNode.hasFocus || setError(rule(controller.text.trim(), false))),
    [controller, focusNode, rule],
  );
  const changed = () => {
    setError(null);
    login.clearError();
  };
  return {
    controller,
    focusNode,
    error,
    isEmpty,
    read: () => controller.text.trim(),
    check() {
      const found = rule(controller.text.trim(), true);
      setError(found);
      return found === null;
    },
    fill(text) {
      controller.text = text;
      changed();
    },
    changed,
  };
}

/** Looks at every one, so that the user sees all that is wrong. */
export function areAllRight(...fields: readonly LoginField[]): boolean {
  return !fields.map((field) => field.check()).includes(false);
}

import { useEffect, useState } from 'react';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import type { FieldRule } from '../../domain/login-form';

/** One field of a sign-in form: what is typed, the focus, and what is wrong with it. */
export interface LoginField {
  readonly controller: TextEditingController;
  readonly focusNode: FocusNode;
  readonly error: string | null;
  readonly isEmpty: boolean;
  /** Without blanks around it. */
  read(): string;
  /** Shows what is wrong, and answers whether nothing is. */
  check(): boolean;
  clearError(): void;
}

/** Whoever leaves a field learns what is wrong in it. */
export function useLoginField(rule: FieldRule): LoginField {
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
    clearError: () => setError(null),
  };
}

/**
 * Closes the keyboard when the user taps outside the field that is being edited. What stands in an element with
 * `data-editor` counts as inside; a field in one with `data-keeps-focus` looks after itself, like that of a chat.
 */
export function start(): void {
  document.addEventListener(
    'mousedown',
    ({ target }) => {
      const field = document.activeElement as HTMLElement | null;
      if (!field?.matches('input, textarea') || field.closest('[data-keeps-focus]')) return;
      const tapped = target as Element;
      // Another field takes the focus over, and the keyboard stays.
      if (tapped.closest('input, textarea') || field.closest('[data-editor]')?.contains(tapped)) return;
      field.blur();
    },
    { capture: true },
  );
}

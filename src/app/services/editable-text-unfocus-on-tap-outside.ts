/**
 * Closes the keyboard when the user taps outside the field that is being edited. What stands in an element with
 * `data-editor` counts as inside; a field in one with `data-keeps-focus` keeps the focus until its page takes it away,
 * like that of a chat, whose emoji panel may be tapped anywhere.
 */
export function start(): void {
  document.addEventListener(
    'mousedown',
    (event) => {
      const field = document.activeElement as HTMLElement | null;
      if (!field?.matches('input, textarea')) return;
      const tapped = event.target as Element;
      // Another field takes the focus over, and the keyboard stays.
      if (tapped.closest('input, textarea') || field.closest('[data-editor]')?.contains(tapped)) return;
      if (!field.closest('[data-keeps-focus]')) field.blur();
      // The browser would take the focus away too. The box of another field asks for it itself.
      else if (!tapped.closest('[data-editor]')) event.preventDefault();
    },
    { capture: true },
  );
}

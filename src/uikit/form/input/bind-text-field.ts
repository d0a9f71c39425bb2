import type { TextEditingController, TextEditingValue } from './text-editing-controller';

export interface TextFieldRules {
  /** What an edit of the user's leaves in the field. */
  readonly format: (before: TextEditingValue, after: TextEditingValue) => TextEditingValue;
  /** The user has changed the text. */
  readonly edited: (text: string) => void;
}

/**
 * Keeps a native field and its controller alike. A field whose text is replaced while an input method composes loses
 * or doubles characters; so nothing is written until the composition has ended.
 */
export function bindTextField(
  field: HTMLInputElement | HTMLTextAreaElement,
  controller: TextEditingController,
  rules: TextFieldRules,
): () => void {
  const stop = new AbortController();
  const { signal } = stop;
  let before = controller.value;

  const read = (): TextEditingValue => ({
    text: field.value,
    selection: { start: field.selectionStart ?? 0, end: field.selectionEnd ?? 0 },
  });
  const show = () => {
    const { text, selection } = controller.value;
    if (field.value !== text) field.value = text;
    if (field.selectionStart !== selection.start || field.selectionEnd !== selection.end)
      field.setSelectionRange(selection.start, selection.end);
  };
  const edit = () => {
    const old = controller.text;
    controller.take(controller.isComposing ? read() : rules.format(before, read()));
    show();
    if (controller.text !== old) rules.edited(controller.text);
  };

  const on = (target: EventTarget, name: string, run: (event: Event) => void) =>
    target.addEventListener(name, run, { capture: true, signal });
  on(field, 'beforeinput', () => {
    if (!controller.isComposing) before = read();
  });
  on(field, 'input', edit);
  on(field, 'compositionstart', () => {
    before = read();
    controller.take(before);
    controller.compose(() => {
      // The browser has no other way to end it.
      field.blur();
      field.focus({ preventScroll: true });
    });
  });
  on(field, 'compositionend', () => {
    controller.compose(null);
    edit();
  });
  on(document, 'selectionchange', () => {
    if (document.activeElement === field) controller.take(read());
  });
  // Whatever is tapped finds the text finished, although the field keeps the focus.
  on(document, 'mousedown', ({ target }) => {
    if (target !== field) controller.endComposition();
  });
  const stopListening = controller.listen(show);
  show();

  return () => {
    stop.abort();
    stopListening();
    if (controller.isComposing) controller.compose(null);
  };
}

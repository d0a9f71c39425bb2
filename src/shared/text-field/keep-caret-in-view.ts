/**
 * Keeps the line with the caret in view while its field becomes lower, as when the keyboard comes up beneath it: a browser
 * looks for the caret only when somebody types. Answers how to stop.
 */
export function keepCaretInView(field: HTMLTextAreaElement): () => void {
  const resized = new ResizeObserver(() => {
    if (document.activeElement !== field || field.scrollHeight <= field.clientHeight) return;
    const caretBottom = heightUpTo(field, field.selectionEnd);
    if (caretBottom > field.scrollTop + field.clientHeight)
      field.scrollTop = caretBottom - field.clientHeight;
  });
  resized.observe(field);
  return () => resized.disconnect();
}

/** How high the field's text is from its beginning to the line that `end` is on. */
function heightUpTo(field: HTMLTextAreaElement, end: number): number {
  const copy = field.cloneNode() as HTMLTextAreaElement;
  copy.value = field.value.slice(0, end);
  Object.assign(copy.style, {
    position: 'absolute',
    visibility: 'hidden',
    width: `${field.clientWidth}px`,
    height: '0',
    minHeight: '0',
  });
  field.after(copy);
  const { scrollHeight } = copy;
  copy.remove();
  return scrollHeight;
}

/*
 * Shows the cards of a ThoughtEditor as pages and lays one editable field over them. Cards without
 * the caret draw their text from the editor's value, while the current one leaves its text to the
 * field. Three hooks tie the DOM to the editor: one shifts the field along with the pager, one
 * lets a drag anywhere on the root turn the pages, and one catches edits before the browser
 * carries them out. A hidden ruler element serves to measure how much text a card takes, which
 * gives the editor its split.
 */
import { type CSSProperties, type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import type { MvChatBottomContainerController } from '@/shared/chat/input/mv-chat-bottom-container-controller';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { Pager } from '@/uikit/pager/pager';
import type { PagerShape } from '@/uikit/pager/pager-layout';
import { turnPages } from '@/uikit/pager/turn-pages';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { splitAtMaxLines } from './card-lines';
import { PageDots } from './page-dots';
import styles from './thought-cards.module.css';
import type { ThoughtEditor } from './thought-editor';

/** Several cards show a little of each other; each of them is as wide as a single one. */
const SEVERAL = 0.936;

interface ThoughtCardsProps {
  readonly editor: ThoughtEditor;
  readonly input: MvChatBottomContainerController;
  readonly tapGroup: string;
  /** The cards make room for what stands beneath. */
  readonly isWriting: boolean;
  /**
   * Makes the whole area inert, so that it takes no taps, focus or typing.
   */
  readonly isLocked: boolean;
  /** The user wants to be rid of the current card. */
  readonly onDelete: () => void;
}

/** The cards that a text is written on, with the one field over the card that has the caret. */
export function ThoughtCards({ editor, input, tapGroup, isWriting, isLocked, onDelete }: ThoughtCardsProps) {
  // Read anew on each render. Nothing here subscribes to the editor, so whoever renders this
  // component must render it again when the editor tells of a change.
  const { texts, current } = editor.value;
  const count = texts.length;
  const pageFraction = count > 1 ? SEVERAL : 1;
  const root = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLDivElement>(null);
  const ruler = useRef<HTMLDivElement>(null);
  useFieldOnCard(field, editor, pageFraction);
  usePageTurns(root, editor, { count, pageFraction });
  useEdits(field, editor);
  // Until this has run, the editor's default split leaves all text on one card. The ruler is
  // rendered unconditionally and so exists before the effect, which is what the cast relies on.
  useEffect(() => {
    editor.split = splitAtMaxLines(ruler.current as HTMLElement);
  }, [editor]);

  const hint = pick('写下你的观点或提个问题...', 'Share your view or ask a question...');
  return (
    <div
      ref={root}
      className={isWriting ? `${styles.cards} ${styles.writing}` : styles.cards}
      inert={isLocked}
      data-keeps-focus=""
      data-tap-group={tapGroup}
      style={{ '--margin': w(count > 1 ? 4 : 16) } as CSSProperties}
    >
      <div className={styles.pages}>
        <Pager
          controller={editor.pager}
          count={count}
          pageFraction={pageFraction}
          ahead={1}
          swipeable={false}
          page={(index) => (
            <div className={styles.card}>
              {index !== current && (
                <div className={`${styles.text} ${styles.written}`}>
                  {texts[index] || <span className={styles.hint}>{hint}</span>}
                </div>
              )}
              {count > 1 && <span className={styles.number}>{`${index + 1}/${count}`}</span>}
              {index > 0 && (
                <MvTapSurface
                  className={styles.delete}
                  aria-label={pick('删除卡片', 'Delete card')}
                  onTap={onDelete}
                >
                  <MvSvg icon={AppSvgIcon.icDelete} size={w(24)} color="#fff" />
                </MvTapSurface>
              )}
            </div>
          )}
        />
        {/* biome-ignore lint/a11y: The field inside is what a keyboard reaches. */}
        <div ref={field} className={styles.field} onClick={() => input.showKeyboard()}>
          <AppEditableTextField
            controller={editor.field}
            focusNode={input.focusNode}
            suppressKeyboard={input.isPanelShown}
            hintText={hint}
            hintStyle={{ color: '#bdbdbd' }}
            maxLines={null}
            expands
            inputFormatters={[editor.settle]}
          />
        </div>
      </div>
      {count > 1 && <PageDots index={current} count={count} />}
      <div ref={ruler} className={`${styles.text} ${styles.ruler}`} aria-hidden="true" />
    </div>
  );
}

/** Keeps the field over its card while the pages turn. */
function useFieldOnCard(
  field: RefObject<HTMLElement | null>,
  { pager, value }: ThoughtEditor,
  pageFraction: number,
): void {
  const { current } = value;
  // A layout effect runs before the browser paints, so the field isn't drawn for a frame over the
  // card it has just left.
  useLayoutEffect(() => {
    const place = () => {
      const pages = field.current?.parentElement;
      if (!field.current || !pages) return;
      // The field's home is the page in view, so it is shifted by the distance its card still has
      // to travel. With current 1, position 0, a fraction of 0.936 and 400 pixels of width it
      // stands 374.4 pixels to the right; at position 1 the shift is 0 and the transform is
      // cleared.
      const away = (current - pager.position.value) * pageFraction * pages.clientWidth;
      field.current.style.transform = away === 0 ? '' : `translateX(${away}px)`;
    };
    // Placed once right away, because a change of card or page width moves the field even while
    // the pager stands still.
    place();
    return pager.position.listen(place);
  }, [field, pager, current, pageFraction]);
}

/** A finger turns the pages wherever it begins, on the field too. */
function usePageTurns(
  root: RefObject<HTMLElement | null>,
  { pager }: ThoughtEditor,
  shape: PagerShape,
): void {
  // The shape is a new object on every render. Through the ref the drag handling reads the latest
  // one without being set up anew each time, which would happen if the shape were a dependency.
  const newest = useRef(shape);
  newest.current = shape;
  useLayoutEffect(
    () => turnPages(root.current as HTMLElement, pager, 'x', () => newest.current),
    [root, pager],
  );
}

/** What the browser says of an edit before it makes it. */
function useEdits(field: RefObject<HTMLElement | null>, editor: ThoughtEditor): void {
  useEffect(() => {
    const stop = new AbortController();
    // Capturing on the wrapper comes before listeners on the field inside it, so the editor knows
    // of a paste before the field handles the input.
    const how = { capture: true, signal: stop.signal };
    // The browser's default is cancelled even when the editor has nothing left to undo, so its own
    // history can't put another card's text into the field.
    const undo = (event: Event) => {
      event.preventDefault();
      editor.undo();
    };
    field.current?.addEventListener(
      'beforeinput',
      (event) => {
        // Set on every input, not just on a paste, so that the flag can't linger from a paste that
        // changed nothing.
        editor.isPasting = event.inputType === 'insertFromPaste';
        // Undo is replaced by the editor's own; redo is only blocked, as the editor keeps no steps
        // for it. Deleting backward is left to the browser unless the editor has gone over to the
        // card before.
        if (event.inputType === 'historyUndo') undo(event);
        else if (event.inputType === 'historyRedo') event.preventDefault();
        else if (event.inputType === 'deleteContentBackward' && editor.stepBackDeleting())
          event.preventDefault();
      },
      how,
    );
    // Cancelling the key press also keeps the browser from sending historyUndo for it, so one
    // press undoes one step.
    field.current?.addEventListener(
      'keydown',
      (event) => {
        // Where the browser has nothing to undo, it says nothing.
        if (event.key === 'z' && (event.ctrlKey || event.metaKey)) undo(event);
        // Keys other than the two arrows give undefined here and pass through. With Shift the user
        // is selecting, and while composing the arrows belong to the input method, so neither may
        // change the card.
        const way = ({ ArrowLeft: -1, ArrowRight: 1 } as const)[event.key];
        if (way && !event.shiftKey && !event.isComposing && editor.step(way)) event.preventDefault();
      },
      how,
    );
    // Both listeners were given this signal, so one abort removes them together.
    return () => stop.abort();
  }, [field, editor]);
}

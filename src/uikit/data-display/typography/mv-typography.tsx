/*
 * Draws a text in a span whose style is put together from the wrapping options, the line limit and
 * the resolved look. With `copyable`, that span and a copy button are put in an outer span.
 */
import type { CSSProperties } from 'react';
import { MvCopyButton, type MvTypographyCopyable } from './mv-copy-button';
import styles from './mv-typography.module.css';
import { type MvTypographyLook, resolveMvTypographyStyle } from './mv-typography-style';

export interface MvTypographyEllipsis {
  readonly maxLines: number;
  readonly overflow?: 'ellipsis' | 'clip';
}

export interface MvTypographyProps extends MvTypographyLook {
  readonly text: string;
  readonly textAlign?: CSSProperties['textAlign'];
  readonly softWrap?: boolean;
  readonly ellipsis?: MvTypographyEllipsis;
  /** Adds a button that copies a text, this one or another. */
  readonly copyable?: MvTypographyCopyable;
}

/** A text by what it is: its kind, its size and its tone, in place of a free style. */
export function MvTypography({
  text,
  textAlign,
  softWrap = true,
  ellipsis,
  copyable,
  ...look
}: MvTypographyProps) {
  // The order of the spreads matters: a limit of one line replaces `pre` with `nowrap`, and the
  // look comes last, so the caller's `style` can override them all.
  const view = (
    <span
      className={styles.text}
      style={{
        textAlign,
        ...(!softWrap && { whiteSpace: 'pre' }),
        ...(ellipsis && limitLines(ellipsis)),
        ...resolveMvTypographyStyle(look),
      }}
      role={look.kind === 'link' ? 'link' : undefined}
    >
      {text}
    </span>
  );
  if (!copyable) return view;
  return (
    <span className={styles.copyable}>
      {view}
      <MvCopyButton {...copyable} />
    </span>
  );
}

function limitLines({ maxLines, overflow = 'ellipsis' }: MvTypographyEllipsis): CSSProperties {
  // `text-overflow` works on a line that can't wrap, hence `nowrap`; here it serves both
  // `ellipsis` and `clip`.
  if (maxLines === 1) return { overflow: 'hidden', whiteSpace: 'nowrap', textOverflow: overflow };
  // `lh` is the element's own line height, so a limit of 3 gives `3lh`, cutting after three lines
  // without dots. The line clamp below would add them.
  if (overflow === 'clip') return { overflow: 'hidden', maxHeight: `${maxLines}lh` };
  return {
    overflow: 'hidden',
    display: '-webkit-box',
    WebkitBoxOrient: 'vertical',
    WebkitLineClamp: maxLines,
  };
}

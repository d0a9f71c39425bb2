import type { CSSProperties } from 'react';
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
}

/** A text by what it is: its kind, its size and its tone, in place of a free style. */
export function MvTypography({ text, textAlign, softWrap = true, ellipsis, ...look }: MvTypographyProps) {
  return (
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
}

function limitLines({ maxLines, overflow = 'ellipsis' }: MvTypographyEllipsis): CSSProperties {
  if (maxLines === 1) return { overflow: 'hidden', whiteSpace: 'nowrap', textOverflow: overflow };
  if (overflow === 'clip') return { overflow: 'hidden', maxHeight: `${maxLines}lh` };
  return {
    overflow: 'hidden',
    display: '-webkit-box',
    WebkitBoxOrient: 'vertical',
    WebkitLineClamp: maxLines,
  };
}

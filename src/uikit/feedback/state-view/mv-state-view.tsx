import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { mvColor, mvSpace } from '@/uikit/foundation/theme/mv-theme';
import { MvStateGlyph } from './mv-state-glyph';
import styles from './mv-state-view.module.css';

export type MvStateViewState = 'loading' | 'empty' | 'error' | 'content';
export type MvStateViewSize = 'compact' | 'normal';

export type MvStateViewProps = Look &
  (
    | { readonly state: MvStateViewState; readonly message: string }
    /** Says that an error has occurred, unless there is more to say. */
    | { readonly state: 'error'; readonly message?: string | undefined }
  );

interface Look {
  readonly size?: MvStateViewSize | undefined;
  /** Brings the button. */
  readonly onAction?: (() => void) | undefined;
  /** What the button says, if not "Retry". */
  readonly actionLabel?: string | undefined;
  /** Stands in the place of the drawing, not of the spinner. */
  readonly glyph?: ReactNode;
}

const sizes = {
  compact: { padding: mvSpace.space16, spinner: 20, glyph: 32 },
  normal: { padding: mvSpace.space32, spinner: 28, glyph: 48 },
};

/** Fills a place whose content is loading, missing or failed. Where there is too little room it scrolls. */
export function MvStateView({
  state,
  message = pick('发生错误', 'An error occurred'),
  size = 'normal',
  onAction,
  actionLabel = MvUikitTexts.retry,
  glyph = <MvStateGlyph kind={state} />,
}: MvStateViewProps) {
  const { padding, spinner, glyph: fontSize } = sizes[size];
  const color = state === 'error' ? mvColor.error : mvColor.textTertiary;
  return (
    <div className={styles.view}>
      <div className={styles.column} style={{ padding }}>
        {state === 'loading' ? (
          <MvSpinner size={spinner} color={color} />
        ) : (
          <div className={styles.glyph} style={{ fontSize, color }}>
            {glyph}
          </div>
        )}
        <div className={styles.message}>{message}</div>
        {onAction && <MvButton size="small" label={actionLabel} onPressed={onAction} />}
      </div>
    </div>
  );
}

import { type ReactNode, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { r } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './auth-scaffold.module.css';

interface AuthScaffoldProps {
  /** Lies behind everything and takes no touches. */
  readonly background: ReactNode;
  readonly onBack: () => void;
  readonly isBackDisabled?: boolean;
  readonly children: ReactNode;
  /** Stands at the foot of the page, above the keyboard. */
  readonly foot?: ReactNode;
}

/** The frame of the sign-in pages: a white ground with a picture, a round way back, and content that scrolls. */
export function AuthScaffold({ background, onBack, isBackDisabled, children, foot }: AuthScaffoldProps) {
  const isDragged = useRef(false);
  return (
    <MvAppScaffold
      backgroundColor={mvColor.surface}
      showAppBar={false}
      systemBarStyle="darkContent"
      body={
        <div className={styles.page}>
          <div className={styles.background} aria-hidden="true">
            {background}
          </div>
          <MvScrollView
            className={styles.content}
            // A field that takes the focus scrolls the page too, and must keep its keyboard.
            onTouchMove={() => {
              isDragged.current = true;
            }}
            onTouchEnd={() => {
              isDragged.current = false;
            }}
            onScroll={() => isDragged.current && closeKeyboard()}
          >
            {children}
          </MvScrollView>
          {foot && <div className={styles.foot}>{foot}</div>}
          <MvTapSurface
            className={styles.back}
            aria-label={pick('返回', 'Back')}
            disabled={isBackDisabled}
            onTap={onBack}
          >
            <MvSvg icon={MvSvgIcon.back} size={r(16)} color={mvColor.textPrimary} />
          </MvTapSurface>
        </div>
      }
    />
  );
}

/** Before anything opens over a form, or is asked of the service. */
export function closeKeyboard(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}

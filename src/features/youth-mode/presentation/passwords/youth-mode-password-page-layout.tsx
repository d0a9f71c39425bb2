/*
 * Draws the form that the password pages share: title, hint, digit cells, button and an optional
 * footnote. It keeps no state: the page owns the digits, gets changes through onChanged and passes
 * them back in. Submitting has two ways, from the cells and from the button, and both wait for a
 * whole entry.
 */
import { pick } from '@/core/l10n/pick';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvDigitCells } from '@/uikit/form/digit-cells/mv-digit-cells';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './youth-mode-password-page-layout.module.css';

/**
 * The setup and confirm pages test their entries against this same number, so the cells drawn and
 * the length required stay equal.
 */
export const GUARDIAN_DIGITS = 4;

export interface YouthModePasswordPageLayoutProps {
  readonly title: string;
  readonly buttonLabel: string;
  /**
   * Left out or empty, it draws no paragraph at all.
   */
  readonly footnote?: string;
  readonly digits: string;
  readonly onChanged: (digits: string) => void;
  readonly busy?: boolean;
  readonly onSubmit: () => void;
}

/** A page that asks the guardian for the four digits. */
export function YouthModePasswordPageLayout({
  title,
  buttonLabel,
  footnote,
  digits,
  onChanged,
  busy = false,
  onSubmit,
}: YouthModePasswordPageLayoutProps) {
  // With 3 digits the button is disabled and a submit from the cells is dropped; with 4 both reach
  // onSubmit.
  const isWhole = digits.length === GUARDIAN_DIGITS;
  return (
    <MvAppScaffold
      backgroundMode="youthMode"
      body={
        <MvScrollView className={styles.page}>
          <h1 className={styles.title}>{title}</h1>
          <p className={styles.hint}>
            {pick(
              '请输入独立密码、时间锁密码与青少年模式密码一致',
              'Enter the standalone password. The time-lock password and Youth Mode password are the same.',
            )}
          </p>
          <MvDigitCells
            length={GUARDIAN_DIGITS}
            label={title}
            value={digits}
            onChanged={onChanged}
            onSubmitted={() => isWhole && onSubmit()}
            busy={busy}
            autoFocus
            style={cells}
          />
          <div className={styles.act}>
            <MainActButton label={buttonLabel} disabled={!isWhole} loading={busy} onPressed={onSubmit} />
          </div>
          {footnote && <p className={styles.footnote}>{footnote}</p>}
        </MvScrollView>
      }
    />
  );
}

/**
 * Kept outside the component so that renders pass the same object; it is read when the page is
 * drawn, after the module has been evaluated.
 */
const cells = { width: '100%', justifyContent: 'space-between', '--cell-size': '54px', '--cell-gap': '0px' };

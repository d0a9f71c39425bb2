/*
 * Draws the two compact confirm panels, with one text button or two at the foot. Both share a
 * scrolling body for the title and message, and a button that closes the surrounding screen with
 * its answer. Nothing is returned or called back here: the answer reaches the asker as the value
 * the screen closes with, so the panels work only inside the screen they are to close.
 */
import type { CSSProperties } from 'react';
import { useScreen } from '@/router/use-screen';
import { h, w } from '@/uikit/foundation/design-units';
import { mvAccent, mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import panel from '../dialog/dialog-panel.module.css';
import styles from './confirm-panel.module.css';

interface ConfirmPanelProps {
  readonly title?: string;
  readonly message: string;
  readonly messageColor?: string;
  readonly confirmText: string;
  readonly confirmColor?: string;
}

/**
 * For the cancel label, and for a message that stands without a title.
 */
const INK = '#333333';

/** A notice with one answer, written across its foot. */
export function SingleActionConfirmPanel({ confirmText, confirmColor, ...text }: ConfirmPanelProps) {
  // What is left in `text` is the title, the message and its colour, just what the body takes.
  return (
    <div className={panel.panel} style={{ width: w(295) }}>
      <Body {...text} />
      <div className={styles.actions} style={{ minHeight: h(48), borderColor: mvColor.fill }}>
        <Action label={confirmText} answer={true} color={confirmColor} />
      </div>
    </div>
  );
}

interface SplitActionConfirmPanelProps extends ConfirmPanelProps {
  readonly cancelText: string;
  readonly cancelColor?: string;
}

/** A question with two answers side by side. Without a title the message is the question, and as dark as one. */
export function SplitActionConfirmPanel({
  cancelText,
  cancelColor = INK,
  confirmText,
  confirmColor,
  ...text
}: SplitActionConfirmPanelProps) {
  // A given message colour wins. Otherwise a titled message passes undefined and keeps the
  // stylesheet's colour, and an untitled one gets the ink. The line height is a factor, about
  // 1.43: text of 14px gets lines of 20px.
  return (
    <div className={panel.panel} style={{ width: w(275) }}>
      <Body
        {...text}
        messageColor={text.messageColor ?? (text.title ? undefined : INK)}
        lineHeight={20 / 14}
      />
      <div className={styles.actions} style={{ minHeight: h(50) }}>
        <Action label={cancelText} answer={false} color={cancelColor} weight={400} />
        <div className={styles.rule} />
        <Action label={confirmText} answer={true} color={confirmColor} />
      </div>
    </div>
  );
}

interface BodyProps extends Pick<ConfirmPanelProps, 'title' | 'message' | 'messageColor'> {
  readonly lineHeight?: number;
}

function Body({ title, message, messageColor, lineHeight }: BodyProps) {
  // An empty title counts as none, here as in the choice of the message's colour. Title and
  // message scroll together, while the buttons stay outside and in reach.
  return (
    <MvScrollView className={`${panel.body} ${styles.body}`}>
      {title && <div className={`${panel.title} ${styles.title}`}>{title}</div>}
      <div className={panel.message} style={{ color: messageColor, lineHeight }}>
        {message}
      </div>
    </MvScrollView>
  );
}

interface ActionProps {
  readonly label: string;
  /**
   * What the screen closes with: true from the confirm button, false from the cancel button. A
   * dismissed panel gives neither, so a caller should test for true.
   */
  readonly answer: boolean;
  readonly color?: string;
  readonly weight?: CSSProperties['fontWeight'];
}

/**
 * The defaults also stand in for an explicit undefined, so a panel can hand on a colour it was
 * never given and still get the accent.
 */
function Action({ label, answer, color = mvAccent, weight = 500 }: ActionProps) {
  const screen = useScreen();
  return (
    <MvTapSurface
      className={styles.action}
      style={{ color, fontWeight: weight }}
      onTap={() => screen.close(answer)}
    >
      {label}
    </MvTapSurface>
  );
}

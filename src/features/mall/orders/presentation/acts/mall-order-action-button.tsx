import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { MvButton } from '@/uikit/common/button/mv-button';
import styles from './mall-order-action-button.module.css';

export interface MallOrderActionButtonProps {
  readonly label: string;
  /** Until it has ended, the button turns. */
  readonly act: () => Promise<unknown>;
  /** The one thing to do next is `primary`, what else one would like `highlighted`. */
  readonly look?: 'primary' | 'highlighted' | 'plain';
  /** At the foot of a page, where a finger needs more room. */
  readonly wide?: boolean;
  readonly disabled?: boolean;
}

const RED = '#ff2741';
const GRADIENT = 'linear-gradient(90deg, #ff6f75 40%, #ff3344)';
const PLAIN = { borderColor: '#d9d9d9', padding: '6px 12px' };
const HIGHLIGHTED = { borderColor: RED, padding: '6px 12px' };

/** What can be done with an order or a refund, on its card and at the foot of its page. */
export function MallOrderActionButton({
  label,
  act,
  look = 'plain',
  wide = false,
  disabled,
}: MallOrderActionButtonProps) {
  const [isBusy, run] = useOneAtATime(act);
  const size = wide ? { height: 44 } : {};
  const shared = {
    label,
    onPressed: () => void run(),
    loading: isBusy,
    disabled,
    size: 'small',
    ...size,
  } as const;
  const button =
    look === 'primary' ? (
      <MvButton {...shared} gradient={GRADIENT} style={{ padding: PLAIN.padding }} />
    ) : (
      <MvButton
        {...shared}
        variant="outline"
        foregroundColor={look === 'highlighted' ? RED : undefined}
        style={look === 'highlighted' ? HIGHLIGHTED : PLAIN}
      />
    );
  return wide ? button : <div className={styles.small}>{button}</div>;
}

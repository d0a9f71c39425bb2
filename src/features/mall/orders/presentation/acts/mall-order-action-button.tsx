import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { useOnTop } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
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
export function MallOrderActionButton({ wide = false, ...button }: MallOrderActionButtonProps) {
  return wide ? <Wide {...button} /> : <Small {...button} />;
}

type Props = Omit<MallOrderActionButtonProps, 'wide'>;

function Wide({ label, act, look = 'plain', disabled }: Props) {
  const [isBusy, run] = useOneAtATime(act);
  const shared = {
    label,
    onPressed: () => void run(),
    loading: isBusy,
    disabled,
    size: 'small',
    height: 44,
  } as const;
  return look === 'primary' ? (
    <MvButton {...shared} gradient={GRADIENT} style={{ padding: PLAIN.padding }} />
  ) : (
    <MvButton
      {...shared}
      variant="outline"
      foregroundColor={look === 'highlighted' ? RED : undefined}
      style={look === 'highlighted' ? HIGHLIGHTED : PLAIN}
    />
  );
}

/** A long list has hundreds: of one element each, whose looks are in the style sheet. */
function Small({ label, act, look = 'plain', disabled = false }: Props) {
  const [isBusy, run] = useOneAtATime(act);
  return (
    <div
      {...tapTarget({ onTap: () => void run(), disabled: disabled || isBusy })}
      className={`${styles.small} ${styles[look]}`}
    >
      {isBusy && <Arc />}
      {label}
    </div>
  );
}

/** Rests behind what the button has opened, as that of an `MvButton`. */
function Arc() {
  return useOnTop() && <MvSpinner size={14} color="currentColor" sweep={0.675} />;
}

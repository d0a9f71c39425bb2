/*
 * Draws one gift of the grid in one of two forms: a tap surface with picture, name and price, or
 * the combo button. Which one shows follows from the selection, which the parent owns, and from
 * comboGiftId, which the send controller owns. A first tap goes up through onTap. Once the gift is
 * selected, taps go straight to the controller's hit, and a hit that counts sets comboGiftId and
 * so swaps the forms.
 */
import { useEffect, useRef } from 'react';
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { RunningText } from '@/uikit/data-display/running-text/running-text';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { useInVisit } from '../../../room/visit/use-visit';
import { canSend, type Gift, hasGiftTag } from '../../domain/gift';
import { LiveGiftComboHitButton } from '../combo-button/live-gift-combo-hit-button';
import { liveGiftSendControllerProvider } from '../send/live-gift-send-controller';
import styles from './live-gift-select-gift-cell.module.css';

export interface LiveGiftSelectGiftCellProps {
  readonly gift: Gift;
  readonly isSelected: boolean;
  /** Only members of the host's fan club can give it. */
  readonly isLocked: boolean;
  readonly onTap: () => void;
  readonly onPressingChanged: (isPressing: boolean) => void;
}

/** A gift: the first tap chooses it, the second one gives it, and then it is a button to give it again and again. */
export function LiveGiftSelectGiftCell(props: LiveGiftSelectGiftCellProps) {
  const { gift, isSelected, isLocked, onTap, onPressingChanged } = props;
  const sending = useHandle(liveGiftSendControllerProvider);
  // Without the selection the result is false whatever the controller holds, so a combo button
  // can't show in a cell that isn't selected.
  const isCombo = useInVisit(
    liveGiftSendControllerProvider,
    ({ comboGiftId }) => isSelected && comboGiftId === gift.id,
  );
  const cell = useKeptFocus(isCombo);
  // Holds back a new first hit while a request is under way. A running combo isn't held back, as
  // its branch returns before this is used.
  const isBusy = useInVisit(liveGiftSendControllerProvider, ({ isSending }) => isSelected && isSending);
  // The hooks stand above this return because React needs the same ones in the same order at each
  // render.
  if (isCombo)
    return (
      <div ref={cell} className={`${styles.cell} ${styles.combo}`}>
        <LiveGiftComboHitButton
          comboCount={sending.comboCount}
          onComboHit={() => sending.hit(gift)}
          onFlushRemainder={() => sending.flush()}
          onCountdownExpired={() => sending.endCombo()}
          onPressingChanged={onPressingChanged}
        />
      </div>
    );
  // When this is false, a tap on a selected gift goes to onTap again instead of giving it, and the
  // word on the button is dimmed.
  const isSendable = isSelected && canSend(gift) && !isBusy;
  return (
    <MvTapSurface
      ref={cell}
      className={`${styles.cell} ${isSelected ? styles.selected : ''}`}
      aria-label={`${gift.name} ${priceOf(gift)}`}
      aria-pressed={isSelected}
      onTap={isSendable ? () => sending.hit(gift) : onTap}
    >
      <div className={styles.picture}>
        <div className={isLocked ? styles.dimmed : undefined}>
          <GiftPicture url={gift.coverImageUrl} />
        </div>
        {isLocked && (
          <div className={styles.veil}>
            <MvSvg icon={AppSvgIcon.giftLoveLocked} size={w(24)} />
          </div>
        )}
        {!isSelected && hasGiftTag(gift) && (
          <span className={styles.tag} style={{ background: HexColorParser.parse(gift.tagColor, '#ff5401') }}>
            {gift.tagText}
          </span>
        )}
      </div>
      {!isSelected && (
        <RunningText
          className={styles.name}
          text={gift.name || pick('礼物', 'Red envelope')}
          gap={w(12)}
          pace={28}
          shortest={1.5}
          longest={12}
        />
      )}
      <span className={styles.price}>{priceOf(gift)}</span>
      {isSelected && !isLocked && (
        <span className={`${styles.send} ${isSendable ? '' : styles.dimmedSend}`}>
          {pick('赠送', 'Send')}
        </span>
      )}
    </MvTapSurface>
  );
}

/** The cell and its combo button take each other's place. Whoever gives by keyboard goes on with what is there then. */
function useKeptFocus(isCombo: boolean) {
  const cell = useRef<HTMLDivElement>(null);
  // Remembers the form of the last run, so that the effect does nothing at mount and a cell that
  // merely appears takes no focus.
  const wasCombo = useRef(isCombo);
  useEffect(() => {
    if (wasCombo.current === isCombo) return;
    wasCombo.current = isCombo;
    // In the combo form the ref is on a plain div, so the button inside is looked for first. Where
    // there is none, the cell itself is the target.
    const target = cell.current?.querySelector('button') ?? cell.current;
    // When a focused element leaves the page, focus falls back to the body. Any other active
    // element means that the viewer is somewhere else, and their focus is left alone.
    if (document.activeElement === document.body) target?.focus({ preventScroll: true });
  }, [isCombo]);
  return cell;
}

/**
 * In English, 1 gives "1 diamond", 20 gives "20 diamonds" and 0 gives "--".
 */
const priceOf = ({ price }: Gift): string =>
  price > 0 ? pick(`${price}钻石`, price === 1 ? '1 diamond' : `${price} diamonds`) : '--';

function GiftPicture({ url }: { readonly url: string }) {
  // One icon serves three cases: a blank address, a picture still loading and one that failed.
  const plain = <MvSvg icon={AppSvgIcon.gift} size="100%" color="rgb(255 255 255 / 0.7)" />;
  return (
    <div className={styles.gift}>
      {url.trim() ? (
        <MvNetImage url={url} width="100%" height="100%" fit="cover" errorView={plain} placeholder={plain} />
      ) : (
        plain
      )}
    </div>
  );
}

/*
 * Opens a bottom sheet in which the user picks a tier and confirms it, and turns the way the sheet
 * ends into a boolean. The sheet holds only the selection; the booking itself belongs to the
 * caller's `onConfirm`, which gets the chosen tier and the sheet's own screen. When that answers
 * true, the sheet closes with true, and this travels back through the promise to whoever opened
 * it. The button is held back both by this sheet's own confirm and by the join controller's shared
 * state.
 */
import { useEffect, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { refreshDiamondBalance } from '../../asset/diamond-balance';
import { DiamondRechargeBalanceRow } from '../../asset/diamond-recharge-sheet';
import { LiveFanClubBottomBar } from '../cards/live-fan-club-bottom-bar';
import { LiveFanClubTierPlansSection } from '../cards/live-fan-club-tier-plans-section';
import { showLiveFanClubBottomSheet } from '../cards/show-live-fan-club-bottom-sheet';
import { chosenTierIn } from '../fan-club-tier';
import { fanClubJoinActionControllerProvider } from './fan-club-join-action';
import styles from './live-fan-club-renew-sheet.module.css';

export interface LiveFanClubRenewSheetProps {
  readonly tiers: readonly FanClubTierDto[];
  readonly initialTier?: FanClubTierDto | null;
  readonly title?: string;
  readonly confirmLabel?: string;
  /** Books the tier, and shows over this sheet what has to be said. The sheet closes when it answers true. */
  readonly onConfirm: (tier: FanClubTierDto, sheet: ScreenContext) => Promise<boolean>;
}

/** Lets the user choose for how long, and pay. Answers whether they have. */
export async function showLiveFanClubRenewSheet(
  screen: ScreenContext,
  props: LiveFanClubRenewSheetProps,
): Promise<boolean> {
  const label = props.title ?? renewal();
  const content = <LiveFanClubRenewSheet {...props} />;
  // A sheet that is closed without a value counts as false, so callers needn't tell a dismissal
  // from a refusal.
  return (await showLiveFanClubBottomSheet<boolean>(screen, { label, content })) === true;
}

/**
 * A function, so that the language is asked for at each use and not once when the module loads.
 */
const renewal = () => pick('续费', 'Renew');

function LiveFanClubRenewSheet({
  tiers,
  initialTier = null,
  title = renewal(),
  confirmLabel = pick('确认', 'Confirm'),
  onConfirm,
}: LiveFanClubRenewSheetProps) {
  const screen = useScreen();
  const container = useContainer();
  // Worked out on the first render only: tiers or an initial tier that change later don't move the
  // user's choice.
  const [selected, select] = useState(() => chosenTierIn(tiers, initialTier));
  useEffect(() => void refreshDiamondBalance(container), [container]);

  // Also for another club, whose sheet was closed meanwhile.
  const isPaying = useWatch(fanClubJoinActionControllerProvider);
  const [isBusy, confirm] = useOneAtATime(async () => {
    // On false the sheet stays open with its selection, so the user can try again or take another
    // tier.
    if (selected && (await onConfirm(selected, screen))) screen.close(true);
  });
  return (
    <div className={styles.sheet}>
      <h2 className={styles.title}>{title}</h2>
      <DiamondRechargeBalanceRow />
      <div className={styles.tiers}>
        <LiveFanClubTierPlansSection layout="grid" tiers={tiers} selected={selected} onSelect={select} />
      </div>
      <LiveFanClubBottomBar
        label={confirmLabel}
        busy={isBusy || isPaying}
        disabled={!selected}
        onPressed={confirm}
      />
    </div>
  );
}

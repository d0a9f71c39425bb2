/*
 * Shows a viewer the host's club in a bottom sheet and lets them join or renew from there. The
 * home data, looked up by the anchor's id, supplies the tiers and says whether the viewer is a
 * member, and so whether the button orders at once or opens the renewal sheet first. Both ways end
 * in orderMembership, told apart by isRenewal. Opening the sheet refreshes the home, the member
 * list and the diamond balance.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { LiveFanClubBottomBar } from '@/shared/fan-club/cards/live-fan-club-bottom-bar';
import { LiveFanClubSheetNotice } from '@/shared/fan-club/cards/live-fan-club-sheet-notice';
import { LiveFanClubSheetShell } from '@/shared/fan-club/cards/live-fan-club-sheet-shell';
import { showLiveFanClubBottomSheet } from '@/shared/fan-club/cards/show-live-fan-club-bottom-sheet';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { isFanClubPermanentMember } from '@/shared/fan-club/fan-club-membership';
import { chosenTierIn } from '@/shared/fan-club/fan-club-tier';
import { fanClubJoinActionControllerProvider } from '@/shared/fan-club/membership/fan-club-join-action';
import { showLiveFanClubRenewSheet } from '@/shared/fan-club/membership/live-fan-club-renew-sheet';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { anchorIdOf } from '../../../room/domain/room-facts';
import { useRoom } from '../../../room/state/use-room';
import { LiveFanClubMembersTab } from '../members/live-fan-club-members-tab';
import { useJoins } from '../membership/hear-club-news';
import { orderMembership } from '../membership/order-membership';
import { LiveFanClubAudienceClubTab } from './live-fan-club-audience-club-tab';
import styles from './live-fan-club-audience-sheet.module.css';

/** The host's club, for a viewer: to join it, or to see how far one has come in it. Ends when it is closed. */
export const showLiveFanClubAudienceSheet = (screen: ScreenContext): Promise<void> =>
  showLiveFanClubBottomSheet(screen, {
    label: pick('真爱团', 'Fan club'),
    content: <LiveFanClubAudienceSheet />,
  });

function LiveFanClubAudienceSheet() {
  const screen = useScreen();
  const container = useContainer();
  const pages = usePagerController();
  const anchorId = useRoom(anchorIdOf) ?? '';
  const { status, data: home } = useWatch(fanClubHomeProvider(anchorId));
  const isBusy = useWatch(fanClubJoinActionControllerProvider);
  // Holds only what the viewer has tapped. The tier in use is worked out from it and the current
  // list on each render, so a refresh that brings other tiers is taken into account.
  const [chosen, choose] = useState<FanClubTierDto | null>(null);

  const readHome = () => void container.handle(fanClubHomeProvider(anchorId)).refreshSilently();
  // Calls the refresh directly because readHome is a new function on each render; as a dependency
  // it would run this effect every time.
  useEffect(() => {
    void container.handle(fanClubHomeProvider(anchorId)).refreshSilently();
    void container.handle(fanClubMembersControllerProvider(anchorId)).refreshSilently();
    void refreshDiamondBalance(container);
  }, [container, anchorId]);
  useJoins(readHome);

  const tiers = home?.tierList ?? [];
  const tier = chosenTierIn(tiers, chosen);
  const isMember = home?.isMember === true;
  // Asked for members only. When true, the bottom bar is left out, since a permanent membership
  // needs no renewal.
  const isForEver = isMember && isFanClubPermanentMember(home.memberExpireTime);
  const join = () => tier && orderMembership(screen, { anchorId, tier, isRenewal: false });
  const renew = () =>
    showLiveFanClubRenewSheet(screen, {
      tiers,
      initialTier: tier,
      // The order starts from the renewal sheet's own screen, not from the one beneath it, and
      // takes the tier confirmed there, which may differ from the one it opened with.
      onConfirm: (wanted, sheet) => orderMembership(sheet, { anchorId, tier: wanted, isRenewal: true }),
    });

  // Undefined and null differ here. Undefined means there is no home data yet, and brings up the
  // notice, with a text only if the status is error. Null is an answer without a club: the tab is
  // shown with its fallbacks. A failed refresh brings no notice as long as earlier data is still
  // held.
  return (
    <LiveFanClubSheetShell
      ground="white"
      memberCount={home?.memberCount ?? 0}
      pages={pages}
      notice={
        home === undefined && (
          <LiveFanClubSheetNotice
            failure={
              status === 'error'
                ? pick('操作失败，请稍后重试', 'Operation failed, please try again later')
                : null
            }
            onRetry={readHome}
          />
        )
      }
      club={
        <div className={styles.club}>
          <LiveFanClubAudienceClubTab home={home ?? null} tier={tier} onChoose={choose} />
          {tier && !isForEver && (
            <LiveFanClubBottomBar
              label={
                isMember ? pick('续费TA真爱团', 'Renew fan club') : pick('加入TA的真爱团', 'Join fan club')
              }
              busy={isBusy}
              onPressed={() => void (isMember ? renew() : join())}
            />
          )}
        </div>
      }
      members={<LiveFanClubMembersTab anchorId={anchorId} />}
    />
  );
}

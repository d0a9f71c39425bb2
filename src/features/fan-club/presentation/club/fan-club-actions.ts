/** What a user does with a club outside any room: join it, stay in it, leave it, and forget the old ones. */
import { pick } from '@/core/l10n/pick';
import type { FanClubTierDto } from '@/core/network/api/fan-club/fan-club-dto';
import type { ScreenContext } from '@/router/screen-context';
import { offerDiamonds } from '@/shared/asset/diamond-recharge-sheet';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { fanClubHomeProvider } from '@/shared/fan-club/fan-club-home';
import { fanClubMyListProvider } from '@/shared/fan-club/fan-club-my-list';
import { fanClubRepositoryProvider } from '@/shared/fan-club/fan-club-repository';
import { fanClubJoinActionControllerProvider } from '@/shared/fan-club/membership/fan-club-join-action';
import { showLiveFanClubRenewSheet } from '@/shared/fan-club/membership/live-fan-club-renew-sheet';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { isExpired } from '../../domain/club-card';

export type MembershipWay = 'join' | 'renew';

/** Lets the user choose for how long, and pay. Answers whether they have. */
export async function showMineFanClubMembershipFlow(
  screen: ScreenContext,
  anchorId: string,
  way: MembershipWay,
): Promise<boolean> {
  if (!(await ensureCommunityLogin(screen))) return false;
  const home = await screen.container.handle(fanClubRepositoryProvider).getHome(anchorId);
  if (!screen.isOnTop) return false;
  const tiers = home?.tierList ?? [];
  if (tiers.length === 0) {
    tellFailure(screen);
    return false;
  }
  const words =
    way === 'join' ? { title: pick('加入真爱团', 'Join Fan Club'), confirmLabel: pick('加入', 'Join') } : {};
  return showLiveFanClubRenewSheet(screen, {
    ...words,
    tiers,
    onConfirm: (tier, sheet) => pay(sheet, anchorId, tier, way),
  });
}

/** The sheet closes when it answers true; whoever buys diamonds in between finds it again. */
async function pay(
  sheet: ScreenContext,
  anchorId: string,
  tier: FanClubTierDto,
  way: MembershipWay,
): Promise<boolean> {
  const outcome = await sheet.container
    .handle(fanClubJoinActionControllerProvider)
    [way]({ anchorId, tier, room: null });
  if (outcome === 'insufficientDiamondBalance') await offerDiamonds(sheet);
  if (outcome !== 'success') return false;
  // Also for who has closed the sheet meanwhile: the diamonds are spent.
  MvToast.show(
    null,
    way === 'join'
      ? pick('加入真爱团成功', 'Joined fan club successfully')
      : pick('续费真爱团成功', 'Fan club renewed successfully'),
  );
  return true;
}

/** Asks first. Whoever has left is led back from the club's page. */
export async function quitMineFanClub(
  screen: ScreenContext,
  anchorId: string,
  clubName: string,
): Promise<void> {
  const name = clubName.trim();
  const question = name
    ? pick(`确定退出${name}吗？`, `Leave ${name}?`)
    : pick('确认退出真爱团？', 'Leave this fan club?');
  const isMeant = await MvModal.showConfirm(screen, question, { preset: 'splitAction' });
  if (!isMeant || !screen.isShown) return;
  await screen.container.handle(fanClubJoinActionControllerProvider).quit(anchorId);
  if (!screen.isShown) return;
  MvToast.show(screen, pick('已退出真爱团', 'Left the fan club'), { type: 'success' });
  screen.close();
}

/** The service decides which those are. */
export async function clearExpiredMineFanClubs(screen: ScreenContext): Promise<void> {
  const { container } = screen;
  const expired = container.read(fanClubMyListProvider).data?.filter(isExpired) ?? [];
  await container.handle(fanClubRepositoryProvider).clearExpiredMyFanClubs();
  // A room or a page may still show the user as a member.
  for (const { anchorId } of expired) {
    const home = fanClubHomeProvider(anchorId ?? '');
    if (container.exists(home)) void container.handle(home).refreshSilently();
  }
  await container.handle(fanClubMyListProvider).refreshSilently();
  if (screen.isShown)
    MvToast.show(screen, pick('已清除过期真爱团', 'Expired fan clubs cleared'), { type: 'success' });
}

function tellFailure(screen: ScreenContext): void {
  MvToast.show(screen, pick('操作失败，请稍后重试', 'Operation failed, please try again later'), {
    type: 'error',
  });
}

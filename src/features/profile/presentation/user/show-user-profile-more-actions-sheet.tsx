/*
 * Offers to report, block or, if followed, unfollow somebody in a bottom sheet, and then carries
 * out the choice. The sheet only closes with a Choice; the function that opened it waits for the
 * closing and looks the choice up in carryOut. Blocking and unfollowing ask for confirmation
 * first, on the page's screen, and then go through setBlocked and the relation controller. The
 * sharing icons stand outside this path: they show a toast and leave the sheet open.
 */
import heartBreak from '@phosphor-icons/core/regular/heart-break.svg';
import type { ReactNode } from 'react';
import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { showCommunityUserReportSheet } from '@/shared/community/reports/show-community-user-report-sheet';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { relationTo } from './relation-actions';
import { setBlocked } from './set-blocked';
import styles from './show-user-profile-more-actions-sheet.module.css';

type Choice = 'report' | 'block' | 'unfollow';

/** A dialog doesn't open over a sheet that still closes. */
const SHEET_CLOSES_MS = 200;

/** What else can be done about somebody; ends when the choice has been carried out. */
export async function showUserProfileMoreActionsSheet(
  screen: ScreenContext,
  userId: string,
  name: string,
): Promise<void> {
  // Read once and not watched, so the sheet keeps the entries it opened with. A relation that
  // isn't known yet counts as 'unfollowed', which leaves the unfollow entry out.
  const relation = screen.container.read(relationTo(userId)).data?.status ?? 'unfollowed';
  const choice = await openSheet<Choice>(screen, {
    label: pick('更多', 'More'),
    children: <MoreActionsSheet isFollowing={relation !== 'unfollowed'} />,
  });
  // A sheet put away without a choice ends it here.
  if (!choice) return;
  await sleep(SHEET_CLOSES_MS);
  // The page may have been left during the wait. Trimming turns a name of spaces into '', which
  // the block dialog takes as having no name.
  if (screen.isShown) await carryOut[choice](screen, userId, name.trim());
}

/**
 * The Record type makes the compiler demand an entry for each Choice, so a new one can't be
 * forgotten here. The screen passed in is the page's, as the sheet's own is closed by then.
 */
const carryOut: Record<Choice, (screen: ScreenContext, userId: string, name: string) => Promise<void>> = {
  report: (screen, userId) => showCommunityUserReportSheet(screen, CommunityTarget.user(userId), 'profile'),

  async block(screen, userId, name) {
    const message = pick(
      '对方将无法查看你的笔记，也无法与你互动。对方不会收到被拉黑的通知。',
      'They will no longer be able to view your posts or interact with you. They will not be notified.',
    );
    // Resolves once the dialog has been answered. For 'Ann' the title reads Block "Ann"; for '' it
    // asks without a name.
    const isSure = await MvModal.showConfirm(screen, message, {
      preset: 'splitAction',
      title: name ? pick(`将“${name}”拉黑`, `Block "${name}"`) : pick('确认拉黑', 'Block user?'),
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('确认', 'Confirm'),
    });
    // A yes isn't enough, since the page can go away while the dialog is open.
    if (isSure && screen.isShown) await setBlocked(screen, userId, true);
  },

  async unfollow(screen, userId) {
    const message = pick('确定不再关注该用户吗？', 'Stop following this user?');
    const isSure = await MvModal.showConfirm(screen, message, {
      preset: 'splitAction',
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('取关', 'Unfollow'),
    });
    if (!isSure || !screen.isShown) return;
    const { container } = screen;
    // It may have changed meanwhile, and would be followed again.
    if (container.read(relationTo(userId)).data?.status === 'unfollowed') return;
    // toggle turns the relation round, whichever way it stands, so it has to follow the check
    // above directly; an await between them would let the state change again.
    await container.handle(relationTo(userId)).toggle();
  },
};

function MoreActionsSheet({ isFollowing }: { readonly isFollowing: boolean }) {
  // Inside the sheet this is the sheet's own screen, so close ends the sheet and not the page, and
  // the choice given to it is what openSheet resolves with.
  const sheet = useScreen();
  const notYet = () => MvToast.show(sheet, pick('分享功能暂未开放', 'Sharing is not available yet'));
  const share = (icon: string, color: string, label: string) => (
    <MvTapSurface className={styles.share} onTap={notYet}>
      <span className={styles.brand} style={{ background: color }}>
        <MvSvg icon={icon} size={w(28)} color="#fff" />
      </span>
      <span>{label}</span>
    </MvTapSurface>
  );
  const action = (icon: ReactNode, label: string, choice: Choice) => (
    <MvTapSurface className={styles.action} onTap={() => sheet.close(choice)}>
      <span className={styles.ring}>{icon}</span>
      <span>{label}</span>
    </MvTapSurface>
  );
  const sign = (icon: string) => <MvSvg icon={icon} size={w(24)} color="#272727" />;
  return (
    <div className={styles.sheet}>
      <div className={styles.grip} />
      <div className={styles.shares}>
        {share(AppSvgIcon.icShareWechat, '#07c160', pick('微信好友', 'WeChat'))}
        {share(AppSvgIcon.icShareMoments, '#07c160', pick('朋友圈', 'Moments'))}
        {share(AppSvgIcon.icShareQq, '#12b7f5', pick('QQ好友', 'QQ'))}
        {share(AppSvgIcon.icShareQzone, '#fcc419', pick('QQ空间', 'Qzone'))}
      </div>
      <div className={styles.line} />
      <div className={styles.actions}>
        {action(sign(AppSvgIcon.icReport), pick('举报', 'Report'), 'report')}
        {action(sign(AppSvgIcon.liveCheckBanAudience), pick('拉黑', 'Block'), 'block')}
        {isFollowing && action(sign(heartBreak), pick('取关', 'Unfollow'), 'unfollow')}
      </div>
    </div>
  );
}

/*
 * Lets the user pick a reason from a modal and sends it as a report on the episode. The picked
 * entry comes back whole, so its type and both labels go into the repository call without another
 * lookup. Login is asked for between the choice and the sending.
 */
import { pick } from '@/core/l10n/pick';
import type { CommunityReportType } from '@/core/network/api/community/community-report-api';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';
import { hapticImpact } from '@/shared/device/haptic-impact';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { ensureCommunityLogin } from '../ensure-community-login';
import { communityReportRepositoryProvider } from './community-report-repository';

/**
 * Types repeat: 'illegal' serves three reasons and 'spam' two, so the label sent in reportContent
 * is what tells them apart.
 */
const reasons: readonly (readonly [CommunityReportType, string, string])[] = [
  ['spam', '恶意刷屏', 'Malicious spamming'],
  ['verbalAttack', '辱骂攻击', 'Verbal abuse'],
  ['porn', '色情低俗', 'Sexual content'],
  ['spam', '广告骚扰', 'Ads or harassment'],
  ['illegal', '诈骗欺诈', 'Scam or fraud'],
  ['illegal', '违法', 'Illegal activity'],
  ['illegal', '暴力血腥', 'Violence or gore'],
  ['other', '其他', 'Other'],
];

/** Reports an episode with one tap on a reason. */
export async function reportDramaVideo(screen: ScreenContext, videoId: string): Promise<void> {
  const { container } = screen;
  hapticImpact(container, 'medium');
  const reason = await MvModal.showSelection(
    screen,
    pick('请选择举报原因', 'Select a reason'),
    reasons.map((value) => ({ label: pick(value[1], value[2]), value })),
  );
  // Checked in this order so that nobody is asked to log in after dismissing the modal or leaving
  // the screen.
  if (!reason || !screen.isShown || !(await ensureCommunityLogin(screen))) return;
  const [reportType, zh, en] = reason;
  await container.read(communityReportRepositoryProvider).createReport({
    target: CommunityTarget.video(videoId),
    reportType,
    reportContent: pick('理由:', 'Reasons:') + pick(zh, en),
    evidenceUrl: null,
  });
  // Reached only when createReport didn't throw; a failure goes to the caller instead.
  if (screen.isShown) MvToast.show(screen, pick('举报已提交', 'Report submitted'));
}

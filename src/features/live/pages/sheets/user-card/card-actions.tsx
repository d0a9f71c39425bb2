/*
 * Offers three things on somebody's card: to report them, to mention them in the chat and to
 * follow them. Reporting and mentioning both close the card, but only the report needs the page
 * beneath to open its own sheet on. The mention travels as a signal to the chat input instead.
 */
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { CommunityFollowAction } from '@/shared/community/follows/community-follow-action';
import { showCommunityUserReportSheet } from '@/shared/community/reports/show-community-user-report-sheet';
import { MvButton } from '@/uikit/common/button/mv-button';
import { w } from '@/uikit/foundation/design-units';
import { mentionOf } from '../../../chat/domain/mentions';
import { focusChatInputSignal } from '../../../room/signals/focus-chat-input';
import { useFollowOfAnchor } from '../../chrome/use-follow-of-anchor';
import styles from './live-online-avatar.module.css';

/**
 * Shared by all three buttons so that they keep one size.
 */
const capsule = { size: 'small', width: '100%', height: w(36) } as const;

/** What can be done about somebody else. */
export function CardActions({ userId, name }: { readonly userId: string; readonly name: string }) {
  const card = useScreen();
  const container = useContainer();
  const follow = useFollowOfAnchor(userId);
  const report = async () => {
    // The report sheet takes the card's place, so it waits for the closing and is dropped if no
    // page is left.
    const page = await card.closeAndGoOn();
    if (page) void showCommunityUserReportSheet(page, CommunityTarget.user(userId));
  };
  const speakTo = () => {
    const mention = mentionOf(name);
    // Without a mention to insert the card stays open and the chat input is left alone.
    if (!mention) return;
    // The card is told to close before the input is asked to take the focus, so the two do not
    // compete for the screen.
    card.close();
    container.handle(focusChatInputSignal).post({ mention });
  };
  return (
    <div className={styles.actions}>
      <MvButton {...capsule} variant="gray" label={pick('举报', 'Report')} onPressed={() => void report()} />
      <MvButton {...capsule} variant="gray" label={pick('@Ta', '@Them')} onPressed={speakTo} />
      <CommunityFollowAction {...capsule} authorId={userId} mode="liveGradient" {...follow} />
    </div>
  );
}

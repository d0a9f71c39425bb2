/*
 * Shares the visited room through a channel that the user picks, and tells them the outcome. The
 * room is checked first, then its title, host and cover become the content given to the share
 * service. After a success the heat is reported in the background, and a viewer's share is also
 * announced in the chat. Each way of failing is an outcome with its own words, not an exception of
 * this code.
 */
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { type ShareChannel, sharedShareServiceProvider } from '@/shared/share/share-coordinator';
import { shareWords } from '@/shared/share/share-words';
import { showSharedShareSheet } from '@/shared/share/shared-share-sheet';
import { tellShare } from '@/shared/share/tell-share';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { liveRepositoryProvider } from '../../room/data/live-repository';
import { LiveShareContentFactory } from '../../room/domain/live-share-content-factory';
import { coverOf, recordIdOf, titleOf } from '../../room/domain/room-facts';
import { roomProvider } from '../../room/state/room';
import { AppLocalizations } from '../domain/named-notices';
import { chatSpeechProvider } from '../speech/chat-speech';

type LiveWechatShareOutcome =
  'shared' | 'invalidRoom' | 'missingLiveRecord' | 'cancelled' | 'notInstalled' | 'unavailable' | 'failed';

export interface ShareSteps {
  /** Before the other app opens. */
  readonly onStarted?: () => void;
  /**
   * Also called when the room's data stops the share before another app could open, since the
   * start is told before those checks.
   */
  readonly onNotCompleted?: () => void;
}

/** Asks where to share the visited room and says how it went. Nothing is answered when nobody chose. */
export async function shareLiveRoomToWechat(
  screen: ScreenContext,
  { onStarted, onNotCompleted }: ShareSteps = {},
): Promise<LiveWechatShareOutcome | undefined> {
  const { container } = screen;
  const speech = container.handle(chatSpeechProvider);
  const chosen = await showSharedShareSheet(screen, {
    friendLabel: pick('微信好友', 'WeChat'),
    momentsLabel: pick('朋友圈', 'Moments'),
  });
  // A closed sheet, a choice that is no channel, or a screen that has gone meanwhile ends it here,
  // before either step is called.
  if (chosen?.kind !== 'channel' || !screen.isShown) return undefined;
  onStarted?.();
  const outcome = await share(container, chosen.channel);
  const isOwnRoom = container.read(roomProvider).visit?.role === 'anchor';
  if (outcome !== 'shared') onNotCompleted?.();
  else if (!isOwnRoom) void speech.publishNamedNotice(AppLocalizations.live_user_shared_live_room);
  void tellShare(screen, outcome, wordsFor(outcome));
  return outcome;
}

async function share(container: Container, channel: ShareChannel): Promise<LiveWechatShareOutcome> {
  const room = container.read(roomProvider);
  const roomId = room.visit?.roomId.trim();
  const liveRecordId = recordIdOf(room);
  if (!roomId) return 'invalidRoom';
  // Only a positive whole number without leading zeros passes: '12' does, while '0' and '012'
  // count as a missing record.
  if (!liveRecordId || !/^[1-9]\d*$/.test(liveRecordId)) return 'missingLiveRecord';
  const title = titleOf(room) ?? pick('分享直播间', 'Share Live Room');
  const isOwnRoom = room.visit?.role === 'anchor';
  const host = isOwnRoom ? container.read(currentUserProfileProvider) : room.info?.anchorUser;
  // The fallback uses || and not ??, so that a name of nothing but spaces, empty once trimmed,
  // also gives way to the title.
  const anchor = host?.nickName?.trim() || title;
  const cover = coverOf(room);
  const content = LiveShareContentFactory.create({
    roomId,
    title,
    description: pick(`${anchor}正在直播，快来观看`, `${anchor} is live now. Join the stream!`),
    thumbnailUrl: cover && resolveImageUrl(cover),
  });
  const result = await container.handle(sharedShareServiceProvider).share(channel, content);
  // The service's 'invalidTarget' is the one result that has another name here. The others pass
  // through as they are.
  if (result !== 'shared') return result === 'invalidTarget' ? 'invalidRoom' : result;
  // Not awaited: the share has succeeded by now, and a slow or failed report must neither delay
  // nor change the answer.
  void reportHeat(container, liveRecordId);
  return 'shared';
}

/**
 * Counts for the whole module, so two shares of one record within the same millisecond still
 * differ: share_room:12:1000:1 and share_room:12:1000:2.
 */
let shares = 0;

async function reportHeat(container: Container, liveRecordId: string): Promise<void> {
  const sourceBizId = `share_room:${liveRecordId}:${clock.now()}:${++shares}`;
  try {
    await container.handle(liveRepositoryProvider).reportShareHeat({ liveRecordId, sourceBizId });
  } catch (error) {
    Log.w('微信直播分享成功后的热度上报失败', error);
  }
}

function wordsFor(outcome: LiveWechatShareOutcome): string {
  switch (outcome) {
    case 'invalidRoom':
      return pick(
        '直播间信息不完整，暂无法分享',
        'Live room information is incomplete and cannot be shared.',
      );
    case 'missingLiveRecord':
      return pick('当前直播场次已结束，暂无法分享', 'This live session has ended and cannot be shared.');
    default:
      return shareWords(outcome);
  }
}

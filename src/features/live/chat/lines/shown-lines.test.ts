// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import { sysConfigProvider } from '@/shared/sys/sys-repository-impl';
import { giftNoticesProvider } from '../../room/state/gift-notices';
import { openTestRooms } from '../../room/state/open-test-room';
import { roomLoginProvider } from '../../room/state/room-login';
import { liveRoomChatProvider } from './live-room-chat-message-buffer';
import { shownLinesProvider } from './shown-lines';

const clock = testClock();

/** An anchor's room, where Ben has just given a rose. */
async function openRoom() {
  // With nobody muted and an empty notice text, neither provider has to ask the service. Only the
  // anchor's key is replaced, since that is the one ShownLines reads for this role.
  const { container, enter } = openTestRooms([
    override(mutedProfileIdsProvider, () => new Set<string>()),
    override(sysConfigProvider('LIVE_RISK_NOTICE_ANCHOR_CONFIG'), () => AsyncValue.data('')),
  ]);
  // The role has to be there before shownLinesProvider is first asked for, because ShownLines
  // reads it once as it starts.
  enter('anchor');
  container.handle(roomLoginProvider).take(ImLoginDto.fromJson({ clubName: '星星糖', clubLevel: 4 }));
  // Starts ShownLines before the gift arrives, so the gift comes to it as a change and takes the
  // delayed way.
  container.handle(shownLinesProvider);
  container.handle(giftNoticesProvider).show([
    {
      noticeId: 'n',
      senderId: '9',
      giftId: '1',
      senderName: 'Ben',
      giftName: 'Rose',
      quantity: 1,
      sentAt: 0,
      senderUserLevel: 3,
      senderFanClubLevel: 2,
      senderFanClubBadgeUrl: null,
      senderFanClubBadgeThemeColor: '#ff0000',
    },
  ]);
  // Gifts wait for the next delayed draw, so the clock must pass before the list holds one.
  await clock.pass(3000);
  return container;
}

test('an anchor sees in their own room who of their club gives, as viewers do', async () => {
  const container = await openRoom();
  // The notice carries a club level but no club name, so this name can only come from the room's
  // login.
  expect(container.read(shownLinesProvider).map(({ fanClubTag }) => fanClubTag?.clubName)).toContain(
    '星星糖',
  );
});

test('gifts leave the chat with what was said beside them', async () => {
  const container = await openRoom();
  // Clearing moves the chat's since beyond the gift's sentAt of 0, which drops the gift. The
  // single null left is the welcome tip.
  container.handle(liveRoomChatProvider).clear();
  expect(container.read(shownLinesProvider).map(({ giftName }) => giftName)).toEqual([null]);
});

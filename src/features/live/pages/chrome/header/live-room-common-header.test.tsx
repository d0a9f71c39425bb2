// @vitest-environment happy-dom

import { act } from 'react';
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ContainerScope } from '@/core/state/react-binding';
import { mountInTest } from '@/uikit/mount-in-test';
import { openTestRooms } from '../../../room/state/open-test-room';
import { roomMetricsProvider } from '../../../room/state/room-metrics';
import { LiveRoomCommonHeader } from './live-room-common-header';

const clock = testClock();

// Ann and Cid have the same picture, so faces told apart by picture would clash. The second call
// moves everybody to another place, which would show a face that is doubled, lost or left behind.
it('shows each of the three on top once, also where some look the same', async () => {
  const { container, inside } = openTestRooms();
  inside();
  mountInTest(
    <ContainerScope container={container}>
      <LiveRoomCommonHeader
        hostName="Anna"
        hostAvatarUrl={null}
        onViewersTap={() => {}}
        closeLabel="Leave"
        onClose={() => {}}
      />
    </ContainerScope>,
  );
  const pictures = { ann: 'default.png', ben: 'ben.png', cid: 'default.png' } as const;
  // Goes up before each report, so the first is numbered 1 and the second 2.
  let version = 0;
  // Tells the room its new top users, lets a second pass inside act so that React has drawn them,
  // then reads the file names of the images in page order. Names that aren't in `pictures` are
  // dropped, which keeps other images of the header out of the comparison.
  const shown = async (...names: (keyof typeof pictures)[]) => {
    const topUsers = names.map((userId) => ({ userId, nickName: userId, avatarUrl: pictures[userId] }));
    const told = { onlineCount: 3, peakOnlineCount: 3, totalViews: 3, heat: 0, topUsers };
    container.handle(roomMetricsProvider).hear(told, ++version);
    await act(() => clock.pass(1000));
    const images = [...document.querySelectorAll('img')].map(({ src }) => src.split('/').at(-1) ?? '');
    return images.filter((name) => Object.values<string>(pictures).includes(name));
  };
  expect(await shown('ann', 'ben', 'cid')).toEqual(['default.png', 'ben.png', 'default.png']);
  expect(await shown('ben', 'cid', 'ann')).toEqual(['ben.png', 'default.png', 'default.png']);
});

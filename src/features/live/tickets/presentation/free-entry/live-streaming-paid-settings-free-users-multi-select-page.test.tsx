// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { LiveTicketFreeUserCandidateDto } from '@/core/network/api/live/live-ticket-dto';
import { Page } from '@/core/network/page';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { LiveHomeRoute } from '@/shared/routes/live-routes';
import { mountInTest } from '@/uikit/mount-in-test';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import { LiveStreamingPaidSettingsFreeUsersMultiSelectPage } from './live-streaming-paid-settings-free-users-multi-select-page';

const clock = testClock();

it('ticks nobody more while those who were ticked are let in, since the page closes with them', async () => {
  // Their ids become '1' and '2', which is how the call is checked at the end.
  const fans = ['小满', '阿桃'].map((nickName, at) =>
    LiveTicketFreeUserCandidateDto.fromJson({ userId: String(at + 1), nickName }),
  );
  // Takes a second, so that the next tap falls while the grant is still under way. The reply needs
  // its `skipped` list, because the controller goes through it to decide who stays a candidate.
  const batchSaveFreeUsers = vi.fn(() => sleep(1000).then(() => ({ skipped: [] })));
  const tickets = {
    listFreeDurationOptions: async () => [{ id: '6', dictCode: '0' }],
    listFreeUserCandidates: async () => Page.of(fans, { total: 2, size: 50, current: 1 }),
    listFreeUsers: async () => Page.of([], { total: 0, size: 50, current: 1 }),
    batchSaveFreeUsers,
  };
  const { stack, screen } = openTestStack(LiveHomeRoute.at(), [
    override(liveTicketRepositoryProvider, () => tickets as never),
  ]);
  const onClose = vi.fn();
  mountInTest(
    <ContainerScope container={screen.container}>
      <EntryContext value={stack.view.top}>
        <div style={{ overflowY: 'auto' }}>
          <LiveStreamingPaidSettingsFreeUsersMultiSelectPage onClose={onClose} onSelected={() => {}} />
        </div>
      </EntryContext>
    </ContainerScope>,
  );
  // Lets the durations and the candidates arrive and be drawn. Before that there is no row to tap.
  await act(() => clock.pass(0));
  // Looks in the document anew each time, so no element from an earlier drawing is used. A text
  // that isn't there makes the tap throw, and the test fail.
  const find = (text: string) =>
    [...document.querySelectorAll<HTMLElement>('[role=button], [role=checkbox]')].find((one) =>
      one.textContent.includes(text),
    ) as HTMLElement;
  const tap = (text: string) => act(async () => find(text).click());
  await tap('小满');
  await tap('Confirm');
  // Confirm is still waiting for the service here, so this row is disabled and the tap must change
  // nothing.
  await tap('阿桃');
  expect(find('阿桃').getAttribute('aria-checked')).toBe('false');
  await act(() => clock.pass(1000));
  // Only the person ticked before Confirm is sent, with the duration whose code is '0'.
  expect(batchSaveFreeUsers).toHaveBeenCalledWith({ freeDurationOptionId: '6', userIds: ['1'] });
  expect(onClose).toHaveBeenCalledOnce();
});

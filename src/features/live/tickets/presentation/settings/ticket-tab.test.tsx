// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { LiveTicketConfigDto } from '@/core/network/api/live/live-ticket-dto';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { LiveHomeRoute } from '@/shared/routes/live-routes';
import { mountInTest } from '@/uikit/mount-in-test';
import { liveRepositoryProvider } from '../../../room/data/live-repository';
import { liveRoomEncryptRepositoryProvider } from '../../data/live-room-encrypt-repository';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import { TicketTab } from './ticket-tab';

/**
 * The slow answers below wait on sleep, so they arrive only when a test lets this clock pass.
 */
const clock = testClock();

/** On a line on which the first answers are there, and all others take their time. */
async function open() {
  // The ids come from the position: 30 gets '1' and 52 gets '2'.
  const prices = [30, 52].map((payAssetAmount, at) =>
    LiveTicketConfigDto.fromJson({ id: String(at + 1), ticketTypeCode: 'SINGLE', payAssetAmount, status: 1 }),
  );
  const onSubmitted = vi.fn();
  const { stack, screen } = openTestStack(LiveHomeRoute.at(), [
    override(
      liveTicketRepositoryProvider,
      () => ({ getRoomSetting: async () => null, listConfigs: async () => prices }) as never,
    ),
    override(
      liveRoomEncryptRepositoryProvider,
      () => ({ getStatus: async () => ({ encryptEnabled: false }) }) as never,
    ),
    override(
      liveRepositoryProvider,
      () =>
        ({
          // The second of waiting leaves room to tap again or to leave before the answer is in.
          getLiveTicketStartOptions: () => sleep(1000).then(() => ({ previewDurationOptions: [30, 60] })),
          updateLivingSettings: () => sleep(1000),
        }) as never,
    ),
  ]);
  // find searches the whole document, so buttons left by an earlier test would be hit first.
  document.body.replaceChildren();
  const draw = mountInTest(
    <ContainerScope container={screen.container}>
      <EntryContext value={stack.view.top}>
        <TicketTab roomId="7" onFreeUsers={() => {}} onSubmitted={onSubmitted} />
      </EntryContext>
    </ContainerScope>,
  );
  // Lets the answers that need no time settle, so that the prices are drawn before a test taps.
  await act(() => clock.pass(0));
  // Takes the first button that contains the text. The cast hides a miss, which then shows as a
  // TypeError where the result is used.
  const find = (text: string) =>
    [...document.querySelectorAll<HTMLElement>('[role=button]')].find((one) =>
      one.textContent.includes(text),
    ) as HTMLElement;
  const tap = (text: string) => act(async () => find(text).click());
  // leave unmounts the tab but keeps its screen on the stack, as when a list takes the tab's
  // place.
  return { stack, find, tap, onSubmitted, leave: () => draw(null) };
}

it('takes no other price while one is being sent, and then closes the sheet', async () => {
  const { find, tap, onSubmitted } = await open();
  await tap('30');
  expect(find('52').closest('[inert]')).toBeNull();
  await tap('Submit');
  // The form is inert while state.isSubmitting holds, which covers the price rows but not the
  // submit bar beside them.
  expect(find('52').closest('[inert]')).not.toBeNull();
  await act(() => clock.pass(1000));
  expect(onSubmitted).toHaveBeenCalledOnce();
});

it('doesn’t close the sheet over whoever has gone on to one of its lists', async () => {
  const { tap, leave, onSubmitted } = await open();
  await tap('Submit');
  leave();
  // The save still answers after the tab is gone; its emptied ref is what holds onSubmitted back.
  await act(() => clock.pass(1000));
  expect(onSubmitted).not.toHaveBeenCalled();
});

it('offers the free seconds once, however often they are asked for while the line is slow', async () => {
  const { stack, tap } = await open();
  const before = stack.view.entries.length;
  await tap('Free watch');
  // Falls into the second in which the first tap still waits for its choices, so one entry more is
  // expected, not two.
  await tap('Free watch');
  await act(() => clock.pass(1000));
  expect(stack.view.entries.length).toBe(before + 1);
});

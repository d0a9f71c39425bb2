// @vitest-environment happy-dom

import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { MallEditAddressRoute } from '@/shared/routes/mall-routes';
import { mountInTest } from '@/uikit/mount-in-test';
import { addressRepositoryProvider } from '../../data/address-repository';
import { MallEditAddressPage } from './mall-edit-address-page';

/**
 * The sleeps of the fake repository go by this clock, so they end only when the test lets time
 * pass.
 */
const clock = testClock();

it('loses nothing that is written while the region of a pasted text comes, or while it is saved', async () => {
  const listAreaChildren = async (parentId: string) => {
    await sleep(1000);
    // Each parent has a single child whose id is one higher: '0' gives 广东省 with id '1', '1' gives
    // 深圳市, and '2' gives 南山区. A level can't be asked for before the one above has answered, so the
    // whole region takes three seconds.
    const areaName = { 0: '广东省', 1: '深圳市', 2: '南山区' }[parentId];
    return [{ areaId: String(Number(parentId) + 1), areaName }];
  };
  const saveShippingAddress = vi.fn(() => sleep(1000));
  const { stack, screen } = openTestStack(MallEditAddressRoute.at({}), [
    override(addressRepositoryProvider, () => ({ listAreaChildren, saveShippingAddress }) as never),
  ]);
  mountInTest(
    <ContainerScope container={screen.container}>
      <EntryContext value={stack.view.top}>
        <MallEditAddressPage params={{}} />
      </EntryContext>
    </ContainerScope>,
  );
  const field = (hint: string) =>
    document.querySelector<HTMLInputElement>(`[placeholder^="${hint}"]`) as HTMLInputElement;
  const write = (hint: string, text: string) =>
    act(async () => {
      field(hint).value = text;
      // React listens at the root, so an event that doesn't bubble would never reach the input's
      // handler.
      field(hint).dispatchEvent(new Event('input', { bubbles: true }));
    });
  const press = (name: string) =>
    act(async () =>
      [...document.querySelectorAll<HTMLElement>('[role=button]')]
        .find(({ textContent }) => textContent === name)
        ?.click(),
    );
  await write('Paste', '张三 13812345678 广东省深圳市南山区科技园1号');
  await press('Recognize');
  expect([field('Recipient').value, field('Mobile').value]).toEqual(['张三', '13812345678']);
  // No time has passed since Recognize, so the street is written while the first lookup is still
  // under way. The five seconds after it cover all three lookups.
  await write('Street', '和平里7号');
  await act(() => clock.pass(5000));
  expect(field('Street').value).toBe('和平里7号');
  expect(document.body.textContent).toContain('广东省 深圳市 南山区');
  // What is written from now on wouldn't be saved.
  await press('Save');
  // The area comes from the pasted text and the street from the hand: one doesn't push out the
  // other.
  expect(saveShippingAddress).toHaveBeenCalledWith(
    expect.objectContaining({ area: '南山区', addr: '和平里7号' }),
  );
  // The clock isn't moved after Save, so the saving is still going on here.
  expect(field('Street').closest('[inert]')).not.toBeNull();
});

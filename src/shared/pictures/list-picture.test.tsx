// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { hurryPastPictures } from '@/uikit/common/image/load-in-turn';
import { mountInTest } from '@/uikit/mount-in-test';
import { ListPicture } from './list-picture';

const clock = testClock();

/** The browser's pictures, which load when the test says so. */
const asked: HTMLImageElement[] = [];
// Setting `src` now fetches nothing and only records the element, so the length of `asked` is the
// number of loads begun.
vi.spyOn(HTMLImageElement.prototype, 'src', 'set').mockImplementation(function (this: HTMLImageElement) {
  asked.push(this);
});
function arrive(picture: HTMLImageElement | undefined): void {
  // `ListPicture` keeps an element for reuse only if it is complete and has a width, so both are
  // set by hand before `onload` runs.
  Object.defineProperties(picture, { complete: { value: true }, naturalWidth: { value: 100 } });
  picture?.onload?.(new Event('load'));
}
const shown = () => document.querySelector('img');

it('is fetched when the list is slow enough to see it, and is the same one when it comes back', async () => {
  const draw = mountInTest(null);
  // Holds the loading back: nothing has been asked for after 100 ms, but the picture has by 200
  // ms.
  hurryPastPictures();
  draw(<ListPicture url="/a" instead="none" />);
  await clock.pass(100);
  expect(asked).toHaveLength(0);
  await clock.pass(100);
  expect(asked).toHaveLength(1);
  expect(shown()).toBeNull();
  arrive(asked[0]);
  expect(shown()).toBe(asked[0]);

  // Unmounting moves the whole picture into the component's store. The second mount takes it from
  // there, so the same element shows and `asked` stays at 1.
  draw(null);
  draw(<ListPicture url="/a" instead="none" />);
  await clock.pass(200);
  expect(shown()).toBe(asked[0]);
  expect(asked).toHaveLength(1);
  draw(null);
});

it('has something in its place when it fails, and comes with the line', async () => {
  const container = new Container();
  mountInTest(
    <ContainerScope container={container}>
      <ListPicture url="/b" instead="none" />
    </ContainerScope>,
  );
  await clock.pass(200);
  // `asked` is shared with the test above and never emptied, so the count is compared with this
  // one.
  const before = asked.length;
  act(() => asked.at(-1)?.onerror?.(new Event('error')));
  expect(document.body.textContent).toBe('none');
  act(() => container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1));
  await clock.pass(200);
  expect(document.body.textContent).toBe('');
  expect(asked).toHaveLength(before + 1);
});

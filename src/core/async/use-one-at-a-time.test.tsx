// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it } from 'vitest';
import { type Deferred, deferred } from './deferred';
import { useOneAtATime } from './use-one-at-a-time';

/**
 * Holds one entry for each run that got past the guard, so its length counts them. The test
 * settles the entries by hand and thereby decides how long the button stays busy.
 */
const payments: Deferred<void>[] = [];
const unheard: unknown[] = [];

function Button() {
  const [isBusy, pay] = useOneAtATime(async () => {
    const payment = deferred<void>();
    payments.push(payment);
    await payment.promise;
  });
  // The hook passes a failure on to whoever called `pay`, so without this catch the rejection
  // below would be unhandled.
  return (
    <button type="button" onClick={() => pay().catch((error) => unheard.push(error))}>
      {isBusy ? 'busy' : 'pay'}
    </button>
  );
}

it('does once what is tapped twice, and is free again after a failure, which it keeps from nobody', async () => {
  // React expects this flag wherever `act` is used, and warns without it.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  const root = createRoot(document.body);
  await act(async () => root.render(<Button />));
  const button = document.querySelector('button') as HTMLButtonElement;
  // Both taps come before anything is drawn.
  await act(async () => {
    // The state can't tell the second click that a run is going on, as no redraw lies between
    // them; the hook's ref does.
    button.click();
    button.click();
  });
  expect([payments.length, button.textContent]).toEqual([1, 'busy']);
  const fault = new TypeError('x is undefined');
  await act(async () => payments[0]?.reject(fault));
  expect([button.textContent, unheard]).toEqual(['pay', [fault]]);
  // A finished run has to release the ref as well as the state, or this click would add no second
  // payment.
  await act(async () => button.click());
  expect(payments).toHaveLength(2);
  await act(async () => root.unmount());
});

// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { type Deferred, deferred } from './deferred';
import { useOneAtATime } from './use-one-at-a-time';

const payments: Deferred<void>[] = [];

function Button() {
  const [isBusy, pay] = useOneAtATime(async () => {
    const payment = deferred<void>();
    payments.push(payment);
    await payment.promise;
  });
  return (
    <button type="button" onClick={() => void pay()}>
      {isBusy ? 'busy' : 'pay'}
    </button>
  );
}

it('does once what is tapped twice, and is free again after a failure', async () => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  vi.spyOn(console, 'warn').mockReturnValue();
  const root = createRoot(document.body);
  await act(async () => root.render(<Button />));
  const button = document.querySelector('button') as HTMLButtonElement;
  // Both taps come before anything is drawn.
  await act(async () => {
    button.click();
    button.click();
  });
  expect([payments.length, button.textContent]).toEqual([1, 'busy']);
  await act(async () => payments[0]?.reject(new Error('no line')));
  expect(button.textContent).toBe('pay');
  await act(async () => button.click());
  expect(payments).toHaveLength(2);
  await act(async () => root.unmount());
});

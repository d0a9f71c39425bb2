import { useEffect } from 'react';
import { clock } from '@/core/async/clock';
import { useContainer } from '@/core/state/react-binding';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';

/**
 * Reads an order anew when its time to pay has run out, and again until the shop has closed it, which may take a while.
 * None is waited for without a deadline.
 */
export function useExpiry(orderNumber: string, deadline: number | null): void {
  const container = useContainer();
  useEffect(() => {
    if (deadline === null) return;
    let cancel = () => {};
    const askIn = (ms: number, pause: number) => {
      cancel = clock.after(ms, () => {
        void container.read(mallOrderActionsProvider).invalidateOrder(orderNumber);
        askIn(pause, pause * 2);
      });
    };
    askIn(Math.max(0, deadline - clock.now()), 1000);
    return () => cancel();
  }, [container, deadline, orderNumber]);
}

import { useEffect } from 'react';
import { clock } from '@/core/async/clock';
import { useContainer } from '@/core/state/react-binding';
import { type MallOrderSummary, payDeadlineOf } from '../../../shop/domain/order';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';

const UNPAID = 1;

/** An order whose time to pay runs out while somebody looks at it is read again. */
export function useExpiry({ orderNumber, status, endTime }: MallOrderSummary): void {
  const container = useContainer();
  const deadline = status === UNPAID ? payDeadlineOf({ endTime }) : null;
  useEffect(() => {
    if (deadline === null) return;
    const ask = () => void container.read(mallOrderActionsProvider).invalidateOrder(orderNumber);
    return clock.after(Math.max(0, deadline - clock.now()), ask);
  }, [container, deadline, orderNumber]);
}

import type { ConnectionKind } from '@/core/network/device-connectivity';
import { connectivityChannel } from '../../channels/connectivity';
import { answering } from '../stand-in';

const SWITCH = 'network.connection';

/** The connection that the workbench gives the device; none at all where the browser itself has none. */
export const standIn = answering(connectivityChannel, ({ switches, tell }) => {
  const kinds = (): ConnectionKind[] => [navigator.onLine ? switches.get(SWITCH, 'wifi') : 'none'];
  const tellKinds = () => tell(connectivityChannel, 'changed', kinds());
  switches.listen(SWITCH, 'wifi', tellKinds);
  addEventListener('online', tellKinds);
  addEventListener('offline', tellKinds);
  return {
    async read() {
      await switches.settled;
      return kinds();
    },
  };
});

import { withTimeOut } from '@/core/async/time-out';
import type { DeviceConnectivity } from '@/core/network/device-connectivity';
import { connectivityChannel } from './channels/connectivity';
import type { HostBridge } from './host-bridge';

/** Failed requests wait for the answer before they are sent again. */
const MOST_MS = 1000;

export function hostConnectivity(bridge: HostBridge): DeviceConnectivity {
  return {
    read: () => withTimeOut(bridge.invoke(connectivityChannel, 'read'), MOST_MS),
    listen: (tell) => bridge.listen(connectivityChannel, 'changed', tell),
  };
}

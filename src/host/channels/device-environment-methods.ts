import { channel, method } from '../channel';
import { truth } from '../shapes';

/** `isAvailable` answers whether the host can observe the device's environment at all. */
export const deviceEnvironmentMethodsChannel = channel('morvane/device_environment/methods', {
  isAvailable: method<void, boolean>(truth),
});

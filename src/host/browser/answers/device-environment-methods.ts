/*
 * Says whether the device can be observed: yes, unless the workbench switch says otherwise once
 * the switches have settled.
 */
import { deviceEnvironmentMethodsChannel } from '../../channels/device-environment-methods';
import { answering } from '../stand-in';

export const standIn = answering(deviceEnvironmentMethodsChannel, ({ switches }) => ({
  async isAvailable() {
    await switches.settled;
    return switches.get('device.is-observed', true);
  },
}));

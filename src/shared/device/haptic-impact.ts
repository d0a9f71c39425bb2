import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { type HapticStrength, hapticsChannel } from '@/host/channels/haptics';
import { hostBridgeProvider } from '@/host/host-bridge';

/** Lets the finger feel that something has been taken hold of. Nobody waits for it, and a device may have none. */
export function hapticImpact(container: Container, strength: HapticStrength): void {
  container
    .read(hostBridgeProvider)
    .invoke(hapticsChannel, 'impact', { strength })
    .catch((error) => Log.w('[Haptics] no impact', error));
}

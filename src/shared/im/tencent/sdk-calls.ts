import { withTimeOut } from '@/core/async/time-out';
import type { HostBridge } from '@/host/host-bridge';

/** Longer than the SDK itself tries anything. */
const LONGEST_CALL_MS = 30_000;

export type SdkCalls = Pick<HostBridge, 'invoke'>;

/** An answer that got lost is a failure like any other: nobody waits for it, and what comes next is done. */
export const sdkCalls = (bridge: HostBridge): SdkCalls => ({
  invoke: (channel, method, ...argument) =>
    withTimeOut(bridge.invoke(channel, method, ...argument), LONGEST_CALL_MS),
});

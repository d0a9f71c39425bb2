import { channel, method } from '../channel';
import { nothing } from '../shapes';

/**
 * The device's heat, interruptions of its sound, where its sound goes, and whether others may record. The host observes
 * between `listen` and `cancel`.
 *
 * - `success` tells one observation: an object with a rising "sequence" from 0 on, its "kind" and "availability", and
 *   the fields that `decodeDeviceEnvironmentEvent` reads. What holds already is told right after `listen`.
 * - `error` tells that something can't be observed, `end` that nothing more will come.
 */
export const deviceEnvironmentEventsChannel = channel(
  'morvane/device_environment/events',
  { listen: method<void, void>(nothing), cancel: method<void, void>(nothing) },
  { success: (payload: unknown) => payload, error: nothing, end: nothing },
);

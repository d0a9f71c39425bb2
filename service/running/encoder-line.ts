import { encoder } from '../world/live/encoder';
import type { Running } from './running';

/** The encoder's computer is switched off with the service, and with each reset. */
export const encoderLine: Running = {
  begin:
    ({ world }) =>
    () =>
      world.get(encoder).stop(),
};

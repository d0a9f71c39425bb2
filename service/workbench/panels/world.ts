/*
 * Describes the one action that resets everything, marked with `reloads`.
 */
import type { Panel } from '../panel';

export const world: Panel = {
  title: 'World',
  controls: [{ kind: 'action', label: 'Reset everything', at: '/dev/reset', reloads: true }],
};

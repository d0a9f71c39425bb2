/*
 * Describes the panel that starts, pauses, resumes and stops the encoder at addresses under
 * `/dev/encoder` and lists its state from that address itself. Only starting takes a field, the
 * stream key.
 */
import type { Panel } from '../panel';

const press = (label: string, button: string) =>
  ({ kind: 'action', label, at: `/dev/encoder/${button}` }) as const;

/** The program on an anchor's computer that sends the picture. */
export const encoder: Panel = {
  title: 'Encoder',
  controls: [
    {
      ...press('Start sending', 'start'),
      fields: [{ name: 'key', label: 'Stream key', value: '' }],
    },
    press('Pause', 'pause'),
    press('Go on', 'resume'),
    press('Stop', 'stop'),
    { kind: 'list', at: '/dev/encoder', columns: { state: 'Encoder' } },
  ],
};

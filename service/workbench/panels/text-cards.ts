/*
 * Describes how the making of cards from texts behaves: its stream of news, its outcome, its pace
 * and the life of previews. The last action instead adds a fault to the phone's network, where
 * `times: 1` and `oneIn: 1` confine it to the next confirmation.
 */
import type { Choice, Panel } from '../panel';

/**
 * `name` ends the address, so 'events' goes to `/dev/text-images/events`. Options are passed on as
 * they are, numbers or strings.
 */
const way = (name: string, label: string, options: Choice['options']): Choice => ({
  kind: 'choice',
  label,
  at: `/dev/text-images/${name}`,
  options,
});

export const textCards: Panel = {
  title: 'Texts as cards',
  controls: [
    way('events', 'The stream of news', [
      { label: 'Flows', value: 'steady' },
      { label: 'Dies after each piece', value: 'dying' },
      { label: 'Falls silent', value: 'silent' },
    ]),
    way('outcome', 'The next text', [
      { label: 'Becomes cards', value: 'works' },
      { label: 'Fails', value: 'fails' },
    ]),
    way('slowness', 'That takes', [
      { label: '2 seconds', value: 1 },
      { label: '10 seconds, in batches', value: 4 },
      { label: 'A minute', value: 25 },
    ]),
    way('previewSeconds', 'Previews can be seen for', [
      { label: 'Half an hour', value: 1800 },
      { label: '40 seconds', value: 40 },
      { label: '3 seconds', value: 3 },
    ]),
    {
      kind: 'action',
      label: 'Lose the answer to the next confirmation',
      at: '/dev/devices/:device/faults',
      body: { path: '/p/community/text-image/*/confirm', kind: 'lost', times: 1, oneIn: 1, ms: 0 },
    },
  ],
};

/*
 * Sets the state of a phone's network and, apart from it, the faults that its calls meet. The
 * ready-made faults are whole lists built with `always`, while the form describes a single fault
 * by path, kind, delay, count and chance.
 */
import { always } from '../../world/people/devices';
import type { Panel } from '../panel';

/**
 * Three controls share this address: the choice of a whole list, the form that adds one fault, and
 * the list that shows them. The choice's values are therefore arrays, and 'Works' is the empty
 * one. In the form, 0 for `times` stands for all calls, and 1 for `oneIn` leaves nothing to
 * chance.
 */
const at = '/dev/devices/:device/faults';

export const network: Panel = {
  title: 'Network',
  controls: [
    {
      kind: 'choice',
      label: 'State',
      at: '/dev/devices/:device/network-state',
      options: [
        { label: 'Connected', value: 'connected' },
        { label: 'Weak', value: 'weakConnection' },
        { label: 'No service', value: 'serviceUnavailable' },
        { label: 'No internet', value: 'restricted' },
        { label: 'No connection', value: 'deviceOffline' },
      ],
    },
    {
      kind: 'choice',
      label: 'Every call',
      at,
      options: [
        { label: 'Works', value: [] },
        { label: 'Slow: 1 s', value: [always('slow', null, 1000)] },
        { label: 'Slow: 20 s', value: [always('slow', null, 20_000)] },
        { label: 'API: 503', value: [always('503', 'api')] },
        { label: 'API: refused', value: [always('refused', 'api')] },
        { label: 'Files: refused', value: [always('refused', 'files')] },
        { label: 'Offline', value: [always('offline')] },
      ],
    },
    {
      kind: 'action',
      label: 'Add a fault',
      at,
      fields: [
        { name: 'path', label: 'Path, * for anything', value: '/p/*' },
        { name: 'kind', label: 'Fault', value: '503', options: ['503', 'refused', 'lost', 'cut', 'slow'] },
        { name: 'ms', label: 'Slow by, ms', value: 3000 },
        { name: 'times', label: 'Next calls, 0: all', value: 1 },
        { name: 'oneIn', label: 'By chance, one call in', value: 1 },
      ],
    },
    {
      kind: 'list',
      at,
      columns: { kind: 'Fault', path: 'Path', server: 'Only', times: 'Calls left', oneIn: 'One in' },
    },
  ],
};

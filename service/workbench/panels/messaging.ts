/*
 * Describes the controls for one phone's messaging: cutting its line, kicking its user, letting
 * the signature run out and saying something to it.
 */
import { type Panel, switchChoice } from '../panel';

/**
 * The list reads this address itself, and the actions add a last part to it, as in
 * `/dev/devices/:device/messaging/kick`.
 */
const at = '/dev/devices/:device/messaging';

export const messaging: Panel = {
  title: 'Messaging',
  controls: [
    switchChoice('messaging.line', 'Line to the cloud', [
      { label: 'Up', value: null },
      { label: 'Cut', value: 'cut' },
    ]),
    { kind: 'action', label: 'Kick the user offline', at: `${at}/kick` },
    { kind: 'action', label: 'Let the signature run out', at: `${at}/expire` },
    {
      kind: 'action',
      label: 'Say it to this phone',
      at: `${at}/say`,
      fields: [
        { name: 'from', label: 'From: a number, customer_service, administrator', value: '13800138001' },
        { name: 'to', label: 'To', value: 'user', options: ['user', 'room'] },
        { name: 'text', label: 'Words, or JSON as it is', value: '你好' },
      ],
    },
    { kind: 'list', at, columns: { user: 'Signed in', groups: 'In groups' } },
  ],
};

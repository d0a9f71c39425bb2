/*
 * Describes the one setting offered here, private chat, whose values are the strings 'true' and
 * 'false'.
 */
import type { Panel } from '../panel';

export const settings: Panel = {
  title: 'Settings of the service',
  controls: [
    {
      kind: 'choice',
      label: 'Private chat',
      at: '/dev/settings/PRIVATE_CHAT_SWITCH',
      options: [
        { label: 'On', value: 'true' },
        { label: 'Off', value: 'false' },
      ],
    },
  ],
};

/*
 * Fills a chat with as many messages as asked for, then reloads both phones.
 */
import type { Panel } from '../panel';

export const chats: Panel = {
  title: 'Chats',
  controls: [
    {
      kind: 'action',
      label: 'The first two accounts have talked a lot',
      at: '/dev/chats/talk',
      fields: [{ name: 'count', label: 'Messages', value: 500 }],
      reloads: true,
    },
  ],
};

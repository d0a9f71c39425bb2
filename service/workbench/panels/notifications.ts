/*
 * Describes a single form that notifies whoever is signed in on a phone, with title, summary, HTML
 * and where it leads. `jumpType` starts as 'NONE'; the other kinds are for a notification that
 * leads somewhere.
 */
import type { Panel } from '../panel';

export const notifications: Panel = {
  title: 'Notifications',
  controls: [
    {
      kind: 'action',
      label: 'Tell whoever is signed in here',
      at: '/dev/devices/:device/notifications',
      fields: [
        { name: 'title', label: 'Title', value: '系统维护通知' },
        { name: 'summary', label: 'Summary', value: '今晚两点到四点，部分功能可能无法使用' },
        { name: 'content', label: 'HTML', value: '<p>给你带来不便，<b>敬请谅解</b>。</p>' },
        {
          name: 'jumpType',
          label: 'Leads to',
          value: 'NONE',
          options: ['NONE', 'APP_ROUTE', 'BIZ_DETAIL', 'H5'],
        },
        { name: 'jumpPayload', label: 'Where: a place, an address or JSON', value: '' },
      ],
    },
  ],
};

/*
 * Describes a single switch for how WeChat answers when something is shared. Null stands for the
 * case in which it opens; the other values name the ways in which it doesn't work out.
 */
import { type Panel, switchChoice } from '../panel';

export const sharing: Panel = {
  title: 'Sharing',
  controls: [
    switchChoice('sharing.wechat', 'WeChat', [
      { label: 'Opens', value: null },
      { label: 'Does not come up', value: 'not_opened' },
      { label: 'Is not installed', value: 'not_installed' },
      { label: 'Does not know the app', value: 'not_configured' },
      { label: 'Is busy', value: 'in_progress' },
      { label: 'Cancelled', value: 'cancelled' },
      { label: 'Unavailable', value: 'unavailable' },
      { label: 'Not on this platform', value: 'platform_unsupported' },
    ]),
  ],
};

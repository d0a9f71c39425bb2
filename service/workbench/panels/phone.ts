/*
 * Describes what surrounds the app on a phone: the back key, whether the app is in front, the
 * advertisement at the next start, the way of typing and the insets of the window.
 */
import { hostEvent, type Panel, switchChoice } from '../panel';

/**
 * In each switch null stands first. The other options carry the value itself, so the insets are
 * the numbers 47 and 34, not strings.
 */
export const phone: Panel = {
  title: 'Phone',
  controls: [
    hostEvent('Back key', { channel: 'morvane/back_key', method: 'pressed' }),
    switchChoice('app.paused', 'App', [
      { label: 'In front', value: null },
      { label: 'In the back', value: true },
    ]),
    switchChoice('splash.advertisement', 'At the next start', [
      { label: 'A picture', value: null },
      { label: 'A film', value: '/clips/singer.mp4' },
      { label: 'A film that can’t be played', value: '/clips/none.mp4' },
      { label: 'No advertisement', value: '' },
    ]),
    switchChoice('window.keyboard', 'Typing', [
      { label: 'On keys', value: null },
      { label: 'On the screen', value: true },
    ]),
    switchChoice('window.top-inset', 'Status bar', [
      { label: 'None', value: null },
      { label: '47 high', value: 47 },
    ]),
    switchChoice('window.bottom-inset', 'Home bar', [
      { label: 'None', value: null },
      { label: '34 high', value: 34 },
    ]),
  ],
};

/*
 * Lets a person choose for each phone how much of the album the app may see.
 */
import { type Panel, switchChoice } from '../panel';

export const album: Panel = {
  title: 'Pictures',
  controls: [
    switchChoice('permission.album', 'The app sees', [
      { label: 'All pictures', value: null },
      { label: 'Some of them', value: 'limited' },
      { label: 'None', value: 'denied' },
    ]),
  ],
};

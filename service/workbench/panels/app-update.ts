/*
 * Sets for each phone which update is on offer, whether its digest is right and which build counts
 * as installed, so that these can be combined freely.
 */
import { type Panel, switchChoice } from '../panel';

export const appUpdate: Panel = {
  title: 'App update',
  controls: [
    switchChoice('update.offer', 'New version', [
      { label: 'None', value: null },
      { label: 'Optional', value: 'optional' },
      { label: 'Forced', value: 'forced' },
    ]),
    switchChoice('update.digest', 'Its digest', [
      { label: 'Right', value: null },
      { label: 'Wrong', value: 'wrong' },
    ]),
    switchChoice('package.build-number', 'Installed', [
      { label: '1.0.0 (1)', value: null },
      { label: '1.1.0 (2)', value: '2' },
    ]),
  ],
};

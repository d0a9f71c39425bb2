/*
 * Turns options for developers on or off, for each phone by itself.
 */
import { type Panel, switchChoice } from '../panel';

/**
 * Off is null and not false, so the switch goes back to its default.
 */
const onOrOff = [
  { label: 'Off', value: null },
  { label: 'On', value: true },
];

export const developer: Panel = {
  title: 'Developer',
  controls: [
    switchChoice('developer.mode', 'Developer mode', onOrOff),
    switchChoice('developer.alipay-sandbox', 'Alipay sandbox', onOrOff),
    switchChoice('developer.drama-mock-data', 'Made-up dramas', onOrOff),
  ],
};

/*
 * Puts each phone into states that are hard to bring about at will, such as heat, a phone call,
 * silenced recording or a refused permission. These are switches with a value that stays, while
 * screen capture is an event, and so it has one button for its beginning and one for its end.
 */
import { hostEvent, type Panel, switchChoice } from '../panel';

/**
 * Shared by the three permissions below: null leaves the answer to the user, the others give it in
 * their place.
 */
const refusals = [
  { label: 'Asks the user', value: null },
  { label: 'Refused', value: 'denied' },
  { label: 'Refused for good', value: 'permanentlyDenied' },
];

/**
 * Beginning and end are the same event and differ only in `captured`.
 */
const screenCapture = (label: string, captured: boolean) =>
  hostEvent(label, {
    channel: 'morvane/app_screen_security',
    method: 'onScreenCaptureChanged',
    arguments: { captured },
  });

export const device: Panel = {
  title: 'Device',
  controls: [
    switchChoice('device.heat', 'Heat', [
      { label: 'Cool', value: null },
      { label: 'Fair', value: 'fair' },
      { label: 'Serious', value: 'serious' },
      { label: 'Critical', value: 'critical' },
    ]),
    switchChoice('device.sound-output', 'Sound goes to', [
      { label: 'Speaker', value: null },
      { label: 'Receiver', value: 'receiver' },
      { label: 'Wired headphones', value: 'wired' },
      { label: 'Bluetooth', value: 'bluetooth' },
    ]),
    switchChoice('device.is-in-call', 'Phone call', [
      { label: 'None', value: null },
      { label: 'Under way', value: true },
    ]),
    switchChoice('device.recording', 'Recording sound', [
      { label: 'Works', value: null },
      { label: 'Silenced', value: 'silenced' },
    ]),
    switchChoice('device.is-observed', 'All of this is', [
      { label: 'Observed', value: null },
      { label: 'Unknown', value: false },
    ]),
    screenCapture('Begin recording the screen', true),
    screenCapture('End recording the screen', false),
    switchChoice('permission.camera', 'Camera', refusals),
    switchChoice('permission.microphone', 'Microphone', refusals),
    switchChoice('permission.installPackages', 'Installing apps', refusals),
  ],
};

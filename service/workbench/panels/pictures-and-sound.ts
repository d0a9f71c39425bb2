/*
 * Describes switches for what troubles live pictures on a phone, such as a cut line, a slow uplink
 * or a lost camera, and a form that makes a chosen SDK call go wrong. The calls on offer are read
 * from the host's own channel definitions. Faults made with the form are listed below it and can
 * be ended all at once.
 */
import { liveCloudManagerChannel } from '@/host/channels/live-cloud-manager-channel';
import { liveCloudPlayerChannel } from '@/host/channels/live-cloud-player';
import { liveCloudPusherChannel } from '@/host/channels/live-cloud-pusher';
import { tencentEffectChannel } from '@/host/channels/tencent-effect';
import { vodPlayerChannel } from '@/host/channels/vod-player';
import { vodSdkChannel } from '@/host/channels/vod-sdk';
import { type Panel, switchChoice } from '../panel';

/**
 * Their names and methods fill the options of 'Let a call go wrong', each as name, space, method,
 * like 'live_cloud_player startLivePlay'. A method added to one of these channels can thus be
 * picked without a change here, but a new channel has to be added. The form's first value is
 * written by hand and must keep matching one of the options.
 */
const channels = [
  liveCloudPusherChannel,
  liveCloudPlayerChannel,
  liveCloudManagerChannel,
  tencentEffectChannel,
  vodPlayerChannel,
  vodSdkChannel,
];
/**
 * Adding a fault and listing the faults use this address; the action that ends them adds `/end`.
 */
const faultsAt = '/dev/devices/:device/host-faults';

/** What can go wrong with live pictures and films on a phone. */
export const picturesAndSound: Panel = {
  title: 'Pictures and sound',
  controls: [
    switchChoice('media.is-cut', 'Line to the relay', [
      { label: 'Stands', value: null },
      { label: 'Cut', value: true },
    ]),
    switchChoice('media.uplink', 'Uplink', [
      { label: 'Fast', value: null },
      { label: '600 kbit/s', value: 600 },
      { label: '300 kbit/s', value: 300 },
      { label: '100 kbit/s', value: 100 },
    ]),
    switchChoice('media.is-camera-lost', 'Camera', [
      { label: 'Works', value: null },
      { label: 'Lost', value: true },
    ]),
    switchChoice('media.signature', 'Addresses of streams', [
      { label: 'Good', value: null },
      { label: 'Outdated', value: 'outdated' },
    ]),
    switchChoice('media.is-context-lost', 'Beauty engine’s context', [
      { label: 'Stands', value: null },
      { label: 'Lost', value: true },
    ]),
    switchChoice('beauty.device-level', 'For beauty the phone is', [
      { label: 'Strong', value: null },
      { label: 'Weak', value: 2 },
    ]),
    {
      kind: 'action',
      label: 'Let a call go wrong',
      at: faultsAt,
      fields: [
        {
          name: 'call',
          label: 'Call of the SDK',
          value: 'live_cloud_player startLivePlay',
          options: channels.flatMap(({ name, methods }) =>
            Object.keys(methods).map((method) => `${name} ${method}`),
          ),
        },
        {
          name: 'outcome',
          label: 'It',
          value: 'never answers',
          options: ['refuses', 'fails', 'never answers', 'answers late'],
        },
      ],
    },
    { kind: 'action', label: 'All calls work again', at: `${faultsAt}/end` },
    { kind: 'list', at: faultsAt, columns: { call: 'Call', outcome: 'It' } },
  ],
};

export type MvVapEffectSourceType = 'asset' | 'file' | 'network';

/** An alpha video: a file of the app's, one on the device, or one in the network. */
export interface MvVapEffectSource {
  readonly type: MvVapEffectSourceType;
  readonly value: string;
}

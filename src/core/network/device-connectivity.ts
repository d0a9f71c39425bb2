import { provide } from '../state/provider';

export const connectionKinds = ['wifi', 'mobile', 'ethernet', 'vpn', 'bluetooth', 'other', 'none'] as const;
export type ConnectionKind = (typeof connectionKinds)[number];

/** What the device says of its connections, without having tried them. The host knows; the start puts it in place. */
export interface DeviceConnectivity {
  read(): Promise<readonly ConnectionKind[]>;
  /** Tells every change. Answers how to stop. */
  listen(tell: (kinds: readonly ConnectionKind[]) => void): () => void;
}

export const deviceConnectivityProvider = provide<DeviceConnectivity>(
  'deviceConnectivityProvider',
  () => ({ read: async () => [], listen: () => () => {} }),
  { keep: 'app' },
);

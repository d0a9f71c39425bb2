import { provide } from '../state/provider';

/**
 * The app's own files on the device, which outlive its runs. A path is relative to the app's folder and good for every
 * call of the host that takes a file. Folders come and go with their files.
 */
export interface DeviceFiles {
  /** The file's length in bytes; null when there is none. */
  size(path: string): Promise<number | null>;
  /** Puts the bytes into the file from `start` on and ends it behind them. */
  write(path: string, start: number, bytes: Uint8Array<ArrayBuffer>): Promise<void>;
  delete(path: string): Promise<void>;
}

/** The host's; the start puts them in place. */
export const deviceFilesProvider = provide<DeviceFiles>(
  'deviceFilesProvider',
  () => {
    throw new Error('deviceFilesProvider must be overridden at the entry point');
  },
  { keep: 'app' },
);

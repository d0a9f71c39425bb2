import type { Container } from '@/core/state/container';
import { hostBridgeProvider } from '@/host/host-bridge';
import { openHostFile } from '@/host/open-host-file';

/** A file on this device that the user has picked or photographed, or that the app has made. */
export interface LocalFile {
  readonly name: string;
  /** Null when nobody knows. */
  readonly mime: string | null;
  readonly path: string;
  /** The content where it lies. To send it or to show it, nobody has to read it. */
  blob(): Promise<Blob>;
  bytes(): Promise<Uint8Array<ArrayBuffer>>;
}

/** A file that the host has named. */
export function localFile(
  container: Container,
  { name, mime, path }: Pick<LocalFile, 'name' | 'mime' | 'path'>,
): LocalFile {
  return withContent({ name, mime, path }, () => openHostFile(container.read(hostBridgeProvider), path));
}

/** A file of what the app holds already. */
export function fileOf(name: string, content: Blob): LocalFile {
  return withContent({ name, mime: content.type || null, path: name }, async () => content);
}

function withContent(file: Pick<LocalFile, 'name' | 'mime' | 'path'>, blob: () => Promise<Blob>): LocalFile {
  return { ...file, blob, bytes: async () => new Uint8Array(await (await blob()).arrayBuffer()) };
}

/** The last segment of a path. */
export function baseName(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1);
}

/** What stands behind the last dot, in small letters; empty without a dot. */
export function extensionOf(name: string): string {
  return name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toLowerCase() : '';
}

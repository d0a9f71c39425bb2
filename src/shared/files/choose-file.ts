/*
 * Opens the host's file picker for a screen and wraps what it returns as `LocalFile`s, whose
 * content is opened only when asked for. The call goes through `chooseOnce`, so a screen has at
 * most one such choice open at a time.
 */
import { filePickerChannel } from '@/host/channels/file-picker';
import { hostBridgeProvider } from '@/host/host-bridge';
import type { ScreenContext } from '@/router/screen-context';
import { chooseOnce } from './choose-once';
import { type LocalFile, localFile } from './local-file';

/** Lets the user choose files with these extensions, which come without their dots. None when they leave. */
export async function chooseFiles(
  screen: ScreenContext,
  extensions: readonly string[],
): Promise<readonly LocalFile[]> {
  const { container } = screen;
  const bridge = container.read(hostBridgeProvider);
  const chosen = await chooseOnce(screen, () => bridge.invoke(filePickerChannel, 'pick', { extensions }));
  // A null, such as a second tap gets, becomes an empty list.
  return (chosen ?? []).map(({ name, path, mimeType: mime }) => localFile(container, { name, path, mime }));
}

export async function chooseFile(
  screen: ScreenContext,
  extensions: readonly string[],
): Promise<LocalFile | null> {
  // The picker is given no limit here; of several files the first is kept.
  const [first] = await chooseFiles(screen, extensions);
  return first ?? null;
}

/*
 * Asks the host for a player, ties it to the given element and starts the animation, handing back
 * a function that stops listening and disposes of the player. A null result tells the caller that
 * no player could be had. Failures after that point don't reject: they are logged, and a failed
 * start is also told as a cancel.
 */
import { Log } from '@/core/log/log';
import { type PagPlayRequest, pagPlayerChannel } from '@/host/channels/pag-player';
import type { HostBridge } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import type { PagFile, PagPlayerEvents } from '@/uikit/common/effects/pag-player';

/** Plays a drawn animation with the host's own player. Null where the host has none. */
export async function playPagOnHost(
  bridge: HostBridge,
  view: HTMLElement,
  file: PagFile,
  { onEnd, onCancel }: PagPlayerEvents,
): Promise<(() => void) | null> {
  let viewId: number;
  try {
    viewId = await bridge.invoke(pagPlayerChannel, 'create');
  } catch (error) {
    // A host without this player is an expected case and stays quiet; any other error is logged,
    // though the caller gets null for both.
    if (!(error instanceof HostUnsupportedError)) Log.w('[PagPlayer] The host has no player ready', error);
    return null;
  }
  view.dataset.hostView = String(viewId);
  // Listening begins before `play` is sent, so that an early event isn't missed.
  const stopHearing = bridge.listen(pagPlayerChannel, 'playback', (event) => {
    if (event.viewId === viewId) (event.type === 'end' ? onEnd : onCancel)();
  });
  // Not awaited: the caller gets its stop function without waiting for the host to accept the
  // animation.
  bridge.invoke(pagPlayerChannel, 'play', { viewId, ...requestOf(file) }).catch((error) => {
    Log.w('[PagPlayer] The host couldn’t play the animation', error);
    onCancel();
  });
  return () => {
    // First of all, so that nothing the player says while it is disposed of reaches the caller.
    stopHearing();
    bridge
      .invoke(pagPlayerChannel, 'dispose', { viewId })
      .catch((error) => Log.w('[PagPlayer] A player of the host stays behind', error));
  };
}

function requestOf({ type, data }: PagFile): Omit<PagPlayRequest, 'viewId'> {
  if (type !== 'bytes') return { type, value: data };
  // `btoa` takes only characters up to 255, so each byte becomes one character.
  let text = '';
  for (const byte of data) text += String.fromCharCode(byte);
  return { type, value: btoa(text) };
}

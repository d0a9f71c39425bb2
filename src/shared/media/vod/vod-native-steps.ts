/** What is done with the host's player on the way to a film and back. None of it fails: films go on without. */
import { sleep } from '@/core/async/sleep';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { failureText } from '../live/native-code';
import { defaultSubtitles } from './vod-play-source';
import type { VodViewToken } from './vod-playback-state';
import type { VodPlayerController } from './vod-player-controller';
import { failed, succeeded, type VodNativeSession, type VodOperationResult } from './vod-viewing';

/** So long a view needs until its picture can be taken over. */
const VIEW_REST_MS = 160;

/** A player that doesn't answer in this time holds nobody up any more. */
const MOST_CALL_MS = 3000;

/**
 * Turns a throw, a rejection or a silence of 3 seconds into a failed result. `run` is called
 * inside the `try`, so that a synchronous throw is caught as well. A call that is given up isn't
 * cancelled: the host may still carry it out later.
 */
export async function attempt(name: string, run: () => unknown): Promise<VodOperationResult> {
  try {
    await withTimeOut(Promise.resolve(run()), MOST_CALL_MS);
    return succeeded;
  } catch (error) {
    Log.w(`[VodService] ${name} ${failureText(error)}`);
    return failed(failureText(error));
  }
}

/**
 * False covers a late answer too, so the view may still be bound afterwards.
 */
export async function bindView({ native, viewId }: VodNativeSession, reason: string): Promise<boolean> {
  const { success } = await attempt(`setPlayerView 失败 reason=${reason}`, () =>
    native.setPlayerView(viewId),
  );
  return success;
}

export async function leaveView({ name }: VodViewToken, { native, viewId }: VodNativeSession): Promise<void> {
  try {
    await withTimeOut(native.leaveView(), MOST_CALL_MS);
    Log.d(`[VodService] Android renderView 已解绑 token=${name} viewId=${viewId}`);
  } catch (error) {
    Log.d(`[VodService] renderView 解绑未完成 ${failureText(error)}`);
  }
  // The rest is kept even when unbinding failed or timed out, so whoever awaits this can always
  // hand the view on afterwards.
  await sleep(VIEW_REST_MS);
}

export async function configure(
  { name }: VodViewToken,
  session: VodNativeSession,
  isAutoPlay: boolean,
  startPosition: number,
): Promise<void> {
  const { native, serial, viewId } = session;
  try {
    // One limit of 3 seconds covers all the settings together. Those that got through before a
    // failure stay in force, and the film goes on with them.
    await withTimeOut(native.configure(isAutoPlay, startPosition), MOST_CALL_MS);
    Log.d(`[VodService] Android SimpleAES 配置完成 token=${name} serial=${serial} viewId=${viewId}`);
  } catch (error) {
    Log.d(`[VodService] 播放配置未完成 ${failureText(error)}`);
  }
}

export async function addSubtitles({ name: token }: VodViewToken, session: VodNativeSession): Promise<void> {
  const { native, subtitles } = session;
  // Files are added one after another, each with its own time limit: three that get no answer hold
  // the film up for 9 seconds. One that fails is skipped and the next is still tried.
  for (const [at, { url, name, mimeType }] of subtitles.entries()) {
    try {
      await withTimeOut(native.addSubtitleSource(url, name, mimeType), MOST_CALL_MS);
      // The address is logged without its query.
      Log.d(`[VodService] 外挂字幕已添加 token=${token} #${at + 1} name=${name} url=${url.split('?')[0]}`);
    } catch (error) {
      Log.w(
        `[VodService] 外挂字幕添加失败，已降级无字幕播放 token=${token} name=${name} ${failureText(error)}`,
      );
    }
  }
}

export async function selectSubtitles(
  { name: token }: VodViewToken,
  session: VodNativeSession,
): Promise<void> {
  const source = defaultSubtitles(session.subtitles);
  // Without any source the player's tracks are left as they are.
  if (!source) return;
  try {
    // The answer is kept on the session itself. When the call fails, the session keeps the value
    // it had.
    session.hasSubtitles = await session.native.selectSubtitles(source.name);
  } catch (error) {
    Log.w(
      `[VodService] 默认字幕选择失败，已降级无字幕播放 token=${token} name=${source.name} ${failureText(error)}`,
    );
  }
}

/**
 * A player that is disposed already returns at once, so asking twice does no harm. A failure is
 * only logged, and the caller can go on to the next player.
 */
export async function disposeNative(native: VodPlayerController, reason: string): Promise<void> {
  try {
    await withTimeOut(native.dispose(), MOST_CALL_MS);
    Log.d(`[VodService] native controller 释放完成 native=${native.tag} reason=${reason}`);
  } catch (error) {
    Log.w(`[VodService] native controller 释放异常已忽略 ${failureText(error)}`);
  }
}

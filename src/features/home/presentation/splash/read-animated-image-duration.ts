/*
 * Downloads an animated picture and works out from its bytes how long it plays once, with three
 * seconds as the fallback.
 */
import { Log } from '@/core/log/log';
import { animatedImageDuration } from '../../domain/animated-image-duration';

const USUAL_MS = 3000;

/** How long the animated picture at an address plays once, in milliseconds. */
export async function readAnimatedImageDuration(address: string, signal: AbortSignal): Promise<number> {
  if (!URL.canParse(address)) throw new TypeError(`无效的动图地址: ${address}`);
  const answer = await fetch(address, { signal, cache: 'force-cache' });
  if (!answer.ok) throw new Error(`动图下载失败: ${answer.status}`);
  const duration = animatedImageDuration(new Uint8Array(await answer.arrayBuffer()));
  // Zero means that no play time could be read, which gives 3000 rather than a failure.
  if (duration > 0) return duration;
  Log.w('开屏动图广告帧时长不可用，使用默认展示时长');
  return USUAL_MS;
}

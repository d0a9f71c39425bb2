import { channel, method } from '../channel';
import { nothing, number, orNull, record, text, truth } from '../shapes';

/**
 * The engine that makes the anchor's picture prettier, between the camera and the pusher of `live-cloud-pusher.ts`.
 *
 * - `setResourcePath` names the folder, below the application's own, where the engine keeps what it needs; `initXmagic`
 *   puts it there and answers whether it is complete.
 * - `getDeviceLevel` answers how strong the phone is, from 1 to 5, or nothing of use.
 * - `setEffectMode`: "0" for the simple way, "1" for the fine one.
 * - `setEffect` gives one property its value; "lut" is a filter, and `resourcePath` its table.
 * - While it is paused, `setProcessingPaused`, pictures pass as they are.
 * - `onCreated` comes when the engine has begun anew, without what it was told before; `onCreateFailed` when it can't.
 */
export const tencentEffectChannel = channel(
  'tencent_effect',
  {
    setResourcePath: method<{ path: string }, void>(nothing),
    initXmagic: method<void, boolean>(truth),
    getDeviceLevel: method<void, number | null>(orNull(number)),
    setEffectMode: method<{ mode: '0' | '1' }, void>(nothing),
    enableEnhancedMode: method<void, void>(nothing),
    setFeatureEnabled: method<{ feature: string; enable: boolean }, void>(nothing),
    setProcessingPaused: method<{ isPaused: boolean }, void>(nothing),
    resume: method<void, void>(nothing),
    pause: method<void, void>(nothing),
    setEffect: method<{ name: string; value: number; resourcePath: string | null }, void>(nothing),
  },
  {
    onCreated: nothing,
    onCreateFailed: record<{ message: string; code: number }>({ message: text, code: number }),
  },
);

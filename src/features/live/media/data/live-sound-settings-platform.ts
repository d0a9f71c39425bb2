/*
 * Asks the host to read or set the sound mode and turns the outcome into a snapshot. Both methods
 * hand their pending answer to snapshotOf, which limits the wait and maps a rejection to a
 * snapshot that carries a failure.
 */
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import type { AnswerOf } from '@/host/channel';
import { type LiveSoundMode, liveSoundChannel } from '@/host/channels/live-sound';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostAnswerError } from '@/host/host-errors';
import type { LiveSoundFailure, LiveSoundSnapshot } from '../domain/live-sound-snapshot';

/**
 * In milliseconds: the host has 2 seconds for each answer, whether reading or setting.
 */
const TIME_OUT_MS = 2000;

/**
 * setMode's answer goes through the same function, so it must have the shape of read's.
 */
type Answer = Promise<AnswerOf<typeof liveSoundChannel, 'read'>>;

/** Asks the host how the anchor's sound is worked on. It never fails: not to know is a state, too. */
export class LiveSoundSettingsPlatform {
  constructor(private readonly host: HostBridge) {}

  read(): Promise<LiveSoundSnapshot> {
    return snapshotOf(this.host.invoke(liveSoundChannel, 'read'));
  }

  setMode(mode: LiveSoundMode): Promise<LiveSoundSnapshot> {
    return snapshotOf(this.host.invoke(liveSoundChannel, 'setMode', { mode }));
  }
}

async function snapshotOf(asked: Answer): Promise<LiveSoundSnapshot> {
  try {
    const { failure, ...sound } = await withTimeOut(asked, TIME_OUT_MS);
    // Whatever failure the host names becomes the one value nativeFailure; the other fields pass
    // unchanged.
    return { ...sound, failure: failure === null ? null : 'nativeFailure' };
  } catch (error) {
    // Has a failure value of its own and isn't logged here; other errors are logged and become
    // unavailable.
    if (error instanceof HostAnswerError) return unknown('invalidResponse');
    Log.e('声音模式通道请求失败', error);
    return unknown('unavailable');
  }
}

/**
 * The phase is the same for both reasons, so callers must look at failure to tell them apart.
 */
const unknown = (failure: LiveSoundFailure): LiveSoundSnapshot => ({
  supported: false,
  selectedMode: null,
  activeMode: null,
  phase: 'unavailable',
  failure,
});

export const liveSoundSettingsSourceProvider = provide(
  'liveSoundSettingsSourceProvider',
  (ref) => new LiveSoundSettingsPlatform(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);

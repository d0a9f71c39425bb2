import { channel, method } from '../channel';
import { oneOf, orNull, record, type Shape, ShapeError, text, truth } from '../shapes';

export type LiveSoundMode = 'standard' | 'original';

interface Sound {
  readonly supported: boolean;
  readonly selectedMode: LiveSoundMode;
  /** What the sound runs through now: there while the phase is "active", and only then. */
  readonly activeMode: LiveSoundMode | null;
  readonly phase: 'idle' | 'starting' | 'active' | 'failed' | 'unsupported';
  /** In the host's own words. */
  readonly failure: string | null;
}

const mode = oneOf<LiveSoundMode>('standard', 'original');
const fields = record<Sound>({
  supported: truth,
  selectedMode: mode,
  activeMode: orNull(mode),
  phase: oneOf('idle', 'starting', 'active', 'failed', 'unsupported'),
  failure: orNull(text),
});

const sound: Shape<Sound> = (value) => {
  const read = fields(value);
  if ((read.phase === 'active') !== (read.activeMode !== null))
    throw new ShapeError('a phase against its mode');
  if ((read.phase === 'unsupported') === read.supported) throw new ShapeError('a phase against its support');
  return read;
};

/** How the microphone's sound is worked on while the user is live: cleaned for speech, or left as it is for music. */
export const liveSoundChannel = channel('morvane/live_sound', {
  read: method<void, Sound>(sound),
  setMode: method<{ mode: LiveSoundMode }, Sound>(sound),
});

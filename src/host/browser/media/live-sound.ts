import worklet from './live-sound-worklet?worker&url';

/** Chromium resamples what has another rate, but the decoders give this one. */
const SAMPLE_RATE = 48_000;

let context: AudioContext | null = null;
let ready: Promise<void> = Promise.resolve();
/** With nobody to hear, the phone's sound device is let go. */
let heard = 0;

/** All live sound of the page. It sleeps until the first touch, as browsers want it. */
function open(): AudioContext {
  if (context) return context;
  const opened = new AudioContext({ sampleRate: SAMPLE_RATE });
  context = opened;
  ready = opened.audioWorklet.addModule(worklet);
  const wake = () => heard > 0 && opened.state !== 'running' && opened.resume();
  for (const touch of ['pointerdown', 'pointerup', 'keydown'] as const) addEventListener(touch, wake);
  return opened;
}

/** One player's way to the loudspeaker. */
export class LiveSound {
  private readonly volume: GainNode;
  private node: AudioWorkletNode | null = null;
  private isOver = false;

  /** `connect` gets the port for decoded sound as soon as it can be heard. */
  constructor(connect: (port: MessagePort) => void) {
    const context = open();
    heard++;
    context.resume().catch(() => {});
    this.volume = new GainNode(context);
    this.volume.connect(context.destination);
    const start = async () => {
      if (context.state !== 'running' || this.node) return;
      context.removeEventListener('statechange', start);
      await ready;
      if (this.isOver) return;
      const { port1, port2 } = new MessageChannel();
      this.node = new AudioWorkletNode(context, 'live-sound', { numberOfInputs: 0, outputChannelCount: [1] });
      this.node.connect(this.volume);
      this.node.port.postMessage(port1, [port1]);
      connect(port2);
    };
    context.addEventListener('statechange', start);
    this.stopWaiting = () => context.removeEventListener('statechange', start);
    void start();
  }

  private readonly stopWaiting: () => void;

  /** From 0 to 1. */
  setVolume(volume: number): void {
    this.volume.gain.value = volume;
  }

  end(): void {
    if (this.isOver) return;
    this.isOver = true;
    heard--;
    if (heard === 0) context?.suspend().catch(() => {});
    this.stopWaiting();
    this.node?.port.postMessage(null);
    this.node?.disconnect();
    this.volume.disconnect();
  }
}

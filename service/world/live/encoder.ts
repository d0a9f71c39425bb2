import { WebSocket } from 'ws';
import { openClip } from '../../media/clip-file';
import { ClipLoop } from '../../media/clip-loop';
import { worldPart } from '../world';

/** The program on an anchor's computer that sends a picture in the phone's place: here a clip that runs round and round. */
export class Encoder {
  private line: WebSocket | null = null;
  private loop: ClipLoop | null = null;
  private address = '';

  get isSending(): boolean {
    return this.line !== null;
  }

  /** Where the relay has what it sends, or sent last. */
  get streamId(): string {
    return (this.address && new URL(this.address).searchParams.get('stream')) || '';
  }

  /** Without an address it goes on with the one that it has. */
  start(clip: string, address = this.address): void {
    this.stop();
    this.address = address;
    const line = new WebSocket(address);
    const loop = new ClipLoop(() => openClip(clip), 0);
    this.line = line;
    this.loop = loop;
    line.on('open', () => loop.start((frame) => line.send(frame)));
    line.on('error', () => {});
    line.on('close', () => {
      loop.stop();
      if (this.line === line) this.line = null;
    });
  }

  stop(): void {
    this.loop?.stop();
    this.line?.close();
    this.line = null;
  }
}

export const encoder = worldPart('encoder', () => new Encoder());

import type { WebSocket } from 'ws';
import { KEY, lineEnds, PICTURE, readFrameHead } from '@/host/browser/media/stream-frame';
import { hash } from '../random';
import { openClip } from './clip-file';
import { ClipLoop } from './clip-loop';
import { Stream } from './stream';
import { readAddress, type StreamPass, withdrawAddresses } from './stream-addresses';

/** `holder` is who the push address was made for. */
type TellPush = (streamId: string, holder: string) => void;
type TellViewer = (streamId: string, viewerId: string) => void;

/** What runs on the relay. It outlives a reset of the world, since the phones go on sending. */
export class Streams {
  private readonly streams = new Map<string, Stream>();
  private readonly pictureListeners = new Set<TellPush>();
  private readonly lossListeners = new Set<TellPush>();
  private readonly viewerListeners = new Set<TellViewer>();

  /** Tells the first picture of each push until the answered function is called. A push that comes back is a new one. */
  onPicture(tell: TellPush): () => void {
    this.pictureListeners.add(tell);
    return () => this.pictureListeners.delete(tell);
  }

  /**
   * Tells when a push that had shown a picture ends, for whatever reason, but for one that was cut or replaced. A phone
   * whose network was away for a moment is back within seconds.
   */
  onLost(tell: TellPush): () => void {
    this.lossListeners.add(tell);
    return () => this.lossListeners.delete(tell);
  }

  /** Tells whenever a viewer's line opens. */
  onViewer(tell: TellViewer): () => void {
    this.viewerListeners.add(tell);
    return () => this.viewerListeners.delete(tell);
  }

  /** Whether there is a picture, from a phone or from a clip. */
  isRunning(streamId: string): boolean {
    return this.streams.get(streamId)?.hasPicture ?? false;
  }

  /**
   * Closes the viewer's lines, or who pushes when no viewer is named. Their addresses are good for nothing from then on;
   * new ones for the same holder are. The reason is for the log of the phone's SDK.
   */
  cut(streamId: string, { viewerId, reason }: { viewerId?: string; reason: string }): void {
    const stream = this.streams.get(streamId);
    if (viewerId !== undefined) {
      withdrawAddresses({ way: 'pull', streamId, holder: viewerId });
      stream?.closeViewer(viewerId, lineEnds.withdrawn, reason);
    } else if (stream?.publisher) {
      withdrawAddresses({ way: 'push', streamId, holder: stream.publisher.holder });
      stream.closePublisher(lineEnds.withdrawn, reason);
    }
  }

  /**
   * Lets what a room's cover shows move and sing, round and round, as if somebody pushed it, until the answered function
   * is called. A phone that pushes the same stream goes before it.
   */
  playClip(streamId: string, cover: string): () => void {
    const stream = this.of(streamId);
    const loop = new ClipLoop(() => openClip(cover), hash(streamId));
    stream.setClip(loop);
    return () => stream.clip === loop && stream.setClip(null);
  }

  /** A line that a phone has opened with an address of `stream-addresses.ts`. */
  accept(line: WebSocket, address: string): void {
    const pass = readAddress(address);
    if (!pass) return line.close(lineEnds.refused, 'address refused');
    if (pass.way === 'push') return this.receive(line, pass);
    this.of(pass.streamId).addViewer(line, pass.holder);
    for (const tell of this.viewerListeners) tell(pass.streamId, pass.holder);
  }

  private receive(line: WebSocket, { streamId, holder }: StreamPass): void {
    const stream = this.of(streamId);
    stream.startPush(line, holder);
    let hasPicture = false;
    line.on('message', (data: Buffer, isBinary) => {
      const head = isBinary ? readFrameHead(data) : null;
      if (!head || stream.publisher?.line !== line) return;
      stream.spread(data, head);
      if (hasPicture || head.kind !== PICTURE || !(head.flags & KEY)) return;
      hasPicture = true;
      for (const tell of this.pictureListeners) tell(streamId, holder);
    });
    line.on('close', () => {
      if (!stream.endPush(line)) return;
      if (hasPicture) for (const tell of this.lossListeners) tell(streamId, holder);
    });
  }

  private of(streamId: string): Stream {
    const stream = this.streams.get(streamId) ?? new Stream();
    this.streams.set(streamId, stream);
    return stream;
  }
}

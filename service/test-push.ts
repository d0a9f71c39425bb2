import { EventEmitter } from 'node:events';
import type { WebSocket } from 'ws';
import { KEY, PICTURE, startFrame } from '@/host/browser/media/stream-frame';
import type { RunningService } from './start-service';

/** A phone's line to the relay, without the phone: `closedWith` is why the relay has ended it. */
export function openLine({ streams }: RunningService, address: string) {
  const line = Object.assign(new EventEmitter(), {
    closedWith: null as number | null,
    bufferedAmount: 0,
    readyState: 1,
    send: () => {},
    close(code: number) {
      line.closedWith = code;
      line.emit('close');
    },
  });
  streams.accept(line as unknown as WebSocket, address);
  return Object.assign(line, {
    showPicture: () =>
      line.emit(
        'message',
        Buffer.from(startFrame({ kind: PICTURE, flags: KEY, time: 0, sentAt: 0 }, 1)),
        true,
      ),
    lose: () => line.emit('close'),
  });
}

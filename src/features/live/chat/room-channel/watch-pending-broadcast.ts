import type { ImService } from '@/shared/im/im-service';
import { ImRoomChannelChat } from '@/shared/im/live-room/im-room-channel-chat';
import type { ChannelOfRoom } from './room-channel';

const LISTENER = 'live_pending_runtime_dirty';

/**
 * For an anchor's phone that waits to take a broadcast over and isn't in its room yet: tells whenever the broadcast may have
 * changed, also while the line was down. Answers how to stop.
 */
export function watchPendingBroadcast(
  im: ImService,
  { roomId, ...channel }: ChannelOfRoom & { readonly roomId: string },
  onNews: () => void,
): () => void {
  const chat = new ImRoomChannelChat(im);
  chat.attach({
    ...channel,
    listenerKey: LISTENER,
    roomIds: [roomId],
    onEnvelope: ({ type }) => type === 'LIVE_RUNTIME_DIRTY' && onNews(),
  });
  // Nothing of it is history: this phone has only just read how things stand.
  chat.endJoinPersistSuppression();
  let isDown = false;
  im.addConnectionStatusListener(LISTENER, (status) => {
    if (status === 'connected' && isDown) onNews();
    isDown = status !== 'connected';
  });
  return () => {
    chat.detach();
    im.removeConnectionStatusListener(LISTENER);
  };
}

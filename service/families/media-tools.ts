import { type Family, get, post } from '../endpoint';
import { pullAddress, pushAddress } from '../media/stream-addresses';

/** Streams for those who build the app, without a room around them. */
export const mediaTools: Family = {
  endpoints: [
    get('/dev/streams/:stream', 'anybody', ({ path, device, addresses, streams }) => ({
      push: pushAddress(addresses, path.stream, device),
      pull: pullAddress(addresses, path.stream, device),
      isRunning: streams.isRunning(path.stream),
    })),
    /** Nobody else but the service closes a stream. */
    post('/dev/streams/:stream/cut', 'anybody', ({ path, body, streams }) => {
      const viewerId = body.stringOrNull('viewerId') ?? undefined;
      streams.cut(path.stream, { viewerId, reason: 'cut by hand' });
    }),
  ],
};

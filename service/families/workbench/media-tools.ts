import { type Family, get } from '../../endpoint';
import { pullAddress, pushAddress, workshopStream } from '../../media/stream-addresses';

/** Streams for those who build the app, without a room around them. */
export const mediaTools: Family = {
  endpoints: [
    get('/dev/streams/:name', 'anybody', ({ path, device, addresses }) => {
      const stream = workshopStream(path.name);
      return { push: pushAddress(addresses, stream, device), pull: pullAddress(addresses, stream, device) };
    }),
  ],
};

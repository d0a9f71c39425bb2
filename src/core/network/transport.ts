import { provide } from '../state/provider';
import { uploadTransport } from './upload-transport';

/**
 * Carries one request to its server and back, as `fetch` does: it fails with a TypeError when the connection does,
 * and with nothing else but what aborts the request. `onSent` is given where the body is large enough to be watched.
 */
export type Transport = (
  request: Request,
  onSent?: (sent: number, total: number) => void,
) => Response | Promise<Response>;

const browserTransport: Transport = (request, onSent) =>
  onSent ? uploadTransport(request, onSent) : fetch(request);

export const transportProvider = provide<Transport>('transportProvider', () => browserTransport, {
  keep: 'app',
});

import { expect, it } from 'vitest';
import { Container, override } from '../../state/container';
import { ApiHttpClient, apiHttpClientProvider } from '../api-http-client';

/** An identifier that no number of the language holds. */
export const ID = '1234567890123456789';

/** What the service has been asked, each as "method path body", and the event after which a stream goes on. */
export const requests: string[] = [];

const client = new ApiHttpClient('https://api.test', {
  transport: async (request) => {
    const last = request.headers.get('last-event-id');
    const path = decodeURIComponent(request.url.replace('https://api.test', ''));
    requests.push([request.method, path, await request.text(), last ?? ''].join(' ').trim());
    return Response.json({ code: '00000', success: true });
  },
});
export const container = new Container({ overrides: [override(apiHttpClientProvider, () => client)] });

/** What goes over the line for each call. */
export function testRequests(
  rows: readonly (readonly [call: () => Promise<unknown>, request: string])[],
): void {
  it.each(rows.map(([call, request]) => ({ call, request })))('$request', async ({ call, request }) => {
    requests.length = 0;
    // Some can't do without an answer, and there is none here.
    await call().catch(() => null);
    expect(requests).toEqual([request]);
  });
}

/*
 * Starts a real service with one made-up family of endpoints and checks over HTTP what callers
 * get: the envelope, error answers, large numbers, bodies, sign-in, paging and foreign origins.
 * The tests share that one service, which is started before them and stopped after them. Most go
 * through `call`, which returns the raw text, so that a test can compare the exact characters or
 * decode them itself.
 */
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { decodeJson } from '@/core/json/json-codec';
import { BusinessError } from '../business-error';
import { type Family, get, post } from '../endpoint';
import { pageOf } from '../page-of';
import { type RunningService, startService } from '../start-service';
import { people } from '../world/people/people';
import { sessions } from '../world/people/sessions';

/**
 * 2^53 + 1, the first whole number that a JavaScript number can't hold: as a number it would
 * become 9007199254740992.
 */
const LARGE = '9007199254740993';

/**
 * `digits` names the members whose text goes out as a bare number. `/try/orders/:orderId` returns
 * the same text under `orderId` and `note` to show the difference.
 */
const tried: Family = {
  digits: ['orderId'],
  endpoints: [
    get('/try/orders/:orderId', 'anybody', ({ path }) => ({ orderId: path.orderId, note: path.orderId })),
    get('/try/orders/last', 'anybody', () => 'the last one'),
    post('/try/echo', 'anybody', ({ wholeBody, body }) => ({ wholeBody, id: body.string('id') })),
    get('/try/me', 'user', ({ user }) => user.nickName),
    get('/try/numbers', 'anybody', ({ query }) => pageOf([1, 2, 3, 4, 5], query, (number) => number * 10)),
    get('/try/poor', 'anybody', () => {
      throw new BusinessError('A04002', '余额不足');
    }),
    get('/try/broken', 'anybody', () => {
      throw new Error('secret detail');
    }),
    get('/try/nothing', 'anybody', () => {}),
  ],
};

let service: RunningService;
beforeAll(async () => {
  // Port 0 lets the system choose a free one, so addresses are to be taken from
  // `service.addresses`.
  service = await startService({ port: 0, app: null, families: [tried] });
});
afterAll(() => service.stop());

async function call(path: string, options?: RequestInit): Promise<{ status: number; text: string }> {
  const reply = await fetch(service.addresses.api + path, options);
  return { status: reply.status, text: await reply.text() };
}

describe('The API', () => {
  // `/try/orders/last` is declared after `/try/orders/:orderId` and still has to win, which it
  // does because endpoints are sorted with fixed words first. The 501 names the path without its
  // query.
  it.each([
    ['/try/nothing', 200, '{"code":"00000","data":null,"success":true}'],
    ['/try/orders/last', 200, '{"code":"00000","data":"the last one","success":true}'],
    ['/try/poor', 200, '{"code":"A04002","msg":"余额不足","success":false}'],
    ['/try/me', 401, '{"code":"A00004","msg":"请先登录","success":false}'],
    ['/p/nobody/fills/this?a=1', 501, '{"code":"501","msg":"GET /p/nobody/fills/this","success":false}'],
  ])('answers %s with status %i and %s', async (path, status, text) => {
    expect(await call(path)).toEqual({ status, text });
  });

  it('keeps what went wrong inside to itself', async () => {
    // Keeps the expected error out of the test output and counts it: the details belong in the
    // log, not in the answer.
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const { status, text } = await call('/try/broken');
    expect(status).toBe(500);
    expect(text).not.toContain('secret');
    expect(log).toHaveBeenCalledOnce();
    log.mockRestore();
  });

  it('takes and sends large identifiers as numbers without loss', async () => {
    const { text } = await call(`/try/orders/${LARGE}`);
    // Compared as text, since `JSON.parse` would round the number and hide a loss.
    expect(text).toContain(`{"orderId":${LARGE},"note":"${LARGE}"}`);
    const echo = await call('/try/echo', { method: 'POST', body: `{"id":${LARGE}}` });
    expect(decodeJson(echo.text)).toMatchObject({ data: { id: LARGE } });
  });

  // A list is JSON but no object, `A-17` is no JSON and stays text, and an empty body becomes
  // null.
  it.each([
    ['a list', '[{"id":1}]', [{ id: 1 }]],
    ['a bare text', 'A-17', 'A-17'],
    ['nothing', undefined, null],
  ])('takes %s as a body', async (_, body, wholeBody) => {
    const { text } = await call('/try/echo', { method: 'POST', body });
    expect(JSON.parse(text).data.wholeBody).toEqual(wholeBody);
  });

  it('knows who calls by the bare token', async () => {
    const [person] = service.world.get(people).values();
    const token = service.world.get(sessions).open(person?.id ?? '');
    const { text } = await call('/try/me', { headers: { Authorization: token } });
    expect(JSON.parse(text).data).toBe(person?.nickName);
    service.world.get(sessions).close(token);
    // The same token again: with its session closed it belongs to nobody, and `/try/me` wants a
    // user.
    expect((await call('/try/me', { headers: { Authorization: token } })).status).toBe(401);
  });

  // Five numbers in twos make 3 pages, and a page past the end is empty rather than an error.
  // Values below 1 are raised to 1, so `current=-1&size=0` gives the first record of 5 pages; what
  // is no number falls back to the defaults.
  it.each([
    ['', [10, 20, 30, 40, 50], 1],
    ['?current=2&size=2', [30, 40], 3],
    ['?current=3&size=2', [50], 3],
    ['?current=9&size=2', [], 3],
    ['?current=-1&size=0', [10], 5],
    ['?current=x&size=y', [10, 20, 30, 40, 50], 1],
  ])('pages by %j', async (query, records, pages) => {
    const { text } = await call(`/try/numbers${query}`);
    expect(JSON.parse(text).data).toMatchObject({ records, pages, total: 5 });
  });

  it('serves its own pages and nobody else’s', async () => {
    const { page, api } = service.addresses;
    const from = (origin: string) => fetch(`${api}/try/nothing`, { headers: { Origin: origin } });
    expect((await from(page)).headers.get('access-control-allow-origin')).toBe(page);
    expect((await from('http://elsewhere.example')).status).toBe(403);
  });

  // Hono answers HEAD with the GET route, so this relies on both servers having a route for `/`.
  it('answers a probe', async () => {
    const { api, files } = service.addresses;
    for (const address of [api, files])
      expect((await fetch(`${address}/`, { method: 'HEAD' })).status).toBe(200);
  });

  // The duplicate is found while the routes are being registered. They are sorted by path first,
  // which is why `/try/broken` is the one named.
  it('refuses to start when two families answer the same call', async () => {
    await expect(startService({ port: 0, app: null, families: [tried, tried] })).rejects.toThrow(
      'Two families answer GET /try/broken',
    );
  });
});

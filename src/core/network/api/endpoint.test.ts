/*
 * Runs tables of endpoints against a client whose transport is a function in the test, so that
 * what would be sent can be compared word for word. The first part covers a single row: its types,
 * where arguments go, and what happens without data. The next two count call numbers, to see when
 * asking again makes the same call and when a new one. The last part reads the system
 * configuration through its own API.
 */
import { describe, expect, expectTypeOf, it } from 'vitest';
import { testClock } from '../../async/test-clock';
import { filled } from '../../json/record';
import { Container, override } from '../../state/container';
import { Controller, provide, provideController } from '../../state/provider';
import { ApiHttpClient, apiHttpClientProvider } from '../api-http-client';
import { CALL_NUMBER } from './call-number';
import { apiOf, get, post, put, remove } from './endpoint';
import { sysApiProvider } from './sys/sys-api';

const clock = testClock();

/** A container whose client reaches a service that answers every request with `data` and notes it. */
function worldWith(data: unknown) {
  const requests: string[] = [];
  const client = new ApiHttpClient('https://api.test', {
    transport: async (request) => {
      // A header that is absent is noted as `-`, so each line keeps its columns: method, path,
      // content type, device, body.
      const headers = ['content-type', 'x-app-device-id'].map((name) => request.headers.get(name) ?? '-');
      const path = request.url.replace('https://api.test', '');
      // A request without a body would leave a blank at the end; trimming takes it off.
      requests.push([request.method, path, ...headers, await request.text()].join(' ').trim());
      return Response.json({ code: '00000', success: true, data });
    },
  });
  return {
    requests,
    container: new Container({ overrides: [override(apiHttpClientProvider, () => client)] }),
  };
}

interface Post {
  readonly id: string;
}

const deviceProvider = provide('deviceProvider', async () => 'device');

const rows = {
  getPost: get('/post/{postId}', { read: (data): Post => data as Post }),
  getPosts: get('/post/page/{kind}', {
    // `author` may be passed but isn't put in the query, so it must not turn up in the address.
    query: ({ page }: { page: number; author?: string }) => ({ page, size: 20 }),
    read: (data, { page }) => ({ page, posts: data as Post[] }),
    empty: ({ page }) => ({ page, posts: [] }),
  }),
  getRules: get('/rules', {
    contentType: null,
    read: filled,
    // It returns nothing, so it adds no type to the answer: `getRules` promises a string and not
    // null.
    empty: () => {
      throw new Error('No rules');
    },
  }),
  like: post('/like', {
    // The names under `digits` count at any depth, so `id` also reaches the objects within
    // `targets`.
    body: (ask: { postId: string; targets?: { id: string }[] }) => ask,
    digits: ['postId', 'id'],
    // The device comes from an asynchronous provider, so the request has to wait for the headers.
    headers: async (_, container) => ({ 'x-app-device-id': await container.handle(deviceProvider) }),
  }),
  cancelRefund: put('/refund/cancel', { body: ({ refundSn }: { refundSn: string }) => refundSn }),
  removePosts: remove('/post', {
    skipIf: ({ ids }: { ids: string[] }) => ids.length === 0,
    body: ({ ids }) => ids,
  }),
};
const postApiProvider = provide('postApiProvider', (ref) => apiOf(ref, rows));

describe('a row', () => {
  const apiWith = (data: unknown) => {
    const { requests, container } = worldWith(data);
    return { requests, api: container.read(postApiProvider) };
  };

  it('says what its method takes and answers', () => {
    const { api } = apiWith(null);
    // These checks are made by the type checker and do nothing at run time. Without `empty` the
    // answer may be null; where `empty` returns the same shape as `read`, it can't be.
    expectTypeOf(api.getPost).toEqualTypeOf<
      (ask: { readonly postId: string | number }) => Promise<Post | null>
    >();
    expectTypeOf(api.getPosts).returns.resolves.toEqualTypeOf<{ page: number; posts: Post[] }>();
    expectTypeOf(api.getRules).toEqualTypeOf<() => Promise<string>>();
    expectTypeOf(api.cancelRefund).returns.resolves.toEqualTypeOf<null>();
  });

  it('puts the arguments where they belong', async () => {
    const { api, requests } = apiWith({});
    await api.getPosts({ kind: 'new', page: 2, author: 'Li' });
    await api.getRules();
    await api.like({ postId: ' 1234567890123456789 ', targets: [{ id: '007' }] });
    await api.cancelRefund({ refundSn: 'R2024' });
    await api.removePosts({ ids: ['a', 'b'] });
    await api.removePosts({ ids: [] });
    // Six calls make five requests, as the last one has no ids and is skipped. The long `postId`
    // exceeds what a JavaScript number holds exactly, so it must go out digit for digit, while
    // '007' becomes 7.
    expect(requests).toEqual([
      'GET /post/page/new?page=2&size=20 application/json -',
      'GET /rules - -',
      'POST /like application/json device {"postId":1234567890123456789,"targets":[{"id":7}]}',
      'PUT /refund/cancel application/json - R2024',
      'DELETE /post application/json - ["a","b"]',
    ]);
  });

  // Slashes, question marks and hashes must not open a new part of the address. The percent sign
  // is encoded as well, so `%2e%2e` can't turn into two dots later.
  it.each([
    ['a/b?c#d', 'a%2Fb%3Fc%23d'],
    [' 靓号 8 ', '%E9%9D%93%E5%8F%B7%208'],
    ['%2e%2e', '%252e%252e'],
    [42, '42'],
  ])('takes %j as one segment of the path', async (postId, segment) => {
    const { api, requests } = apiWith({});
    await api.getPost({ postId });
    expect(requests).toEqual([`GET /post/${segment} application/json -`]);
  });

  it('sends nothing when an argument can only be wrong', async () => {
    const { api, requests } = apiWith({});
    // An empty segment or one made of dots would lead to a different path.
    for (const postId of ['', ' ', '.', '..']) await expect(api.getPost({ postId })).rejects.toThrow();
    for (const postId of ['', '12a', '1.5'])
      await expect(api.like({ postId })).rejects.toThrow('whole number');
    expect(requests).toEqual([]);
  });

  it('says what stands for an answer without data', async () => {
    const { api } = apiWith(null);
    expect(await api.getPost({ postId: 1 })).toBeNull();
    expect(await api.getPosts({ kind: 'new', page: 3 })).toEqual({ page: 3, posts: [] });
    // A throwing `empty` fails the call. The blank text in the next line does the same, since
    // `filled` reads it as null, and that counts as no data.
    await expect(api.getRules()).rejects.toThrow('No rules');
    await expect(apiWith(' ').api.getRules()).rejects.toThrow(/^No rules$/);
  });
});

/**
 * Stands for the account, so that a test can change who is signed in.
 */
class User extends Controller<string> {
  protected override build() {
    return 'anna';
  }
  become(id: string) {
    this.state = id;
  }
}

it('what is asked for again after a lost answer is the same call, unless something else was done since', async () => {
  const heard: string[] = [];
  let isLost = false;
  const client = new ApiHttpClient('https://api.test', {
    transport: async ({ method, url, headers }) => {
      // Noted before the failure below, so a call whose answer is lost is counted, too. The last
      // character of the address is the id, or `k` for `look`.
      heard.push(`${method} ${url.at(-1)} ${headers.get(CALL_NUMBER)}`);
      if (isLost) throw new TypeError('The line is gone');
      return Response.json({ code: '00000', success: true });
    },
  });
  const user = provideController('user', () => new User());
  const container = new Container({
    overrides: [override(apiHttpClientProvider, () => client)],
    account: user,
  });
  const { block, unblock, look } = container.read(
    provide('api', (ref) =>
      apiOf(ref, {
        block: post('/block/{id}', { sameWhenAskedAgain: true }),
        unblock: remove('/block/{id}'),
        look: post('/look', { changesNothing: true }),
      }),
    ),
  );
  /** How many calls the service takes these for. */
  const calls = async (...acts: (() => unknown)[]) => {
    // Each count starts afresh with a `block` whose answer is lost; the acts that follow are
    // answered.
    heard.length = 0;
    isLost = true;
    await expect(block({ id: 1 })).rejects.toThrow();
    isLost = false;
    for (const act of acts) await act();
    // Requests with the same method, ending and number are one entry, so a repeated call counts
    // once.
    return new Set(heard).size;
  };
  const again = () => block({ id: 1 });
  expect(await calls()).toBe(1);
  expect(await calls(again)).toBe(1);
  // The second `again` follows an answered call, so it gets a number of its own.
  expect(await calls(again, again)).toBe(2);
  // Blocking someone else gives up the lost call, so the three requests are three calls. `unblock`
  // in the next line does so as well.
  expect(await calls(() => block({ id: 2 }), again)).toBe(3);
  expect(await calls(() => unblock({ id: 1 }), again)).toBe(3);
  // Two, and not three: `look` changes nothing, so the lost call is kept and `again` still repeats
  // it.
  expect(await calls(() => look({}), again)).toBe(2);
  // Nothing is sent while the clock runs, but after six minutes the lost call is no longer taken
  // up again.
  expect(await calls(() => clock.pass(6 * 60_000), again)).toBe(2);
  expect(await calls(() => container.handle(user).become('eva'), again)).toBe(2);
});

it('an answer that lacks what was asked for leaves open whether it was done: whoever asks again makes the same call', async () => {
  const numbers: (string | null)[] = [];
  // One for each attempt, in order: no data at all, data that `read` refuses, and a proper answer.
  const answers = [null, {}, 'order 7'];
  const client = new ApiHttpClient('https://api.test', {
    transport: async ({ headers }) => {
      numbers.push(headers.get(CALL_NUMBER));
      // The number has just been added, so the first request takes the answer at index 0.
      return Response.json({ code: '00000', success: true, data: answers[numbers.length - 1] });
    },
  });
  const container = new Container({ overrides: [override(apiHttpClientProvider, () => client)] });
  const rows = {
    buy: post('/buy', {
      sameWhenAskedAgain: true,
      read: (data) => {
        if (typeof data !== 'string') throw new TypeError('No number');
        return data;
      },
      empty: () => {
        throw new Error('No order');
      },
    }),
  };
  const { buy } = container.read(provide('api', (ref) => apiOf(ref, rows)));
  await expect(buy()).rejects.toThrow('No order');
  await expect(buy()).rejects.toThrow('No number');
  expect(await buy()).toBe('order 7');
  // All attempts carried one number, so the service can tell that they are one purchase.
  expect(new Set(numbers).size).toBe(1);
});

describe('the system configuration', () => {
  // Each row holds a name, the data of the answer, and either the content expected or the error's
  // message. Line breaks and quotes that strict JSON forbids within a text are still read, whereas
  // an object that isn't closed fails.
  const contents: [string, unknown, string | RegExp][] = [
    ['an object', { content: 'a' }, 'a'],
    ['an object without content', {}, ''],
    ['JSON in a text', '{"content":"a"}', 'a'],
    ['a JSON text in a text', ' "a" ', 'a'],
    ['markup', ' <p>a</p>', ' <p>a</p>'],
    ['nothing', ' ', ''],
    ['raw line breaks', '{"content": "a\r\n\tb"}', 'a\r\n\tb'],
    ['raw quotes', '{"content": "a "b"\nc"}', 'a "b"\nc'],
    ['a broken object', '{"content": "a"', /Parsing error: not valid JSON/],
    ['a list', [], /Expected sys config object/],
  ];
  it.each(contents)('is read from %s', async (_, data, expected) => {
    const { requests, container } = worldWith(data);
    const answer = container.read(sysApiProvider).getSysConfig({ key: ' aboutUs ' });
    if (expected instanceof RegExp) await expect(answer).rejects.toThrow(expected);
    else expect(await answer).toEqual({ content: expected });
    // Holds for the failing rows, too: they fail on reading, after the request. The key ` aboutUs
    // ` is sent as `ABOUT_US_CONFIG`.
    expect(requests).toEqual(['GET /sys/config/get/ABOUT_US_CONFIG application/json -']);
  });

  it('has texts for the web, and none for a blank key', async () => {
    const { requests, container } = worldWith(12);
    const api = container.read(sysApiProvider);
    expect(await api.getWebConfigInfo({ key: ' A ' })).toBe('12');
    expect(await api.getWebConfigInfo({ key: ' ' })).toBeNull();
    // One request for two calls: the blank key is answered with null and nothing is sent.
    expect(requests).toEqual(['GET /webConfig/get-info/A application/json -']);
  });
});

import type { HttpBindings } from '@hono/node-server';
import { type Context, Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { cors } from 'hono/cors';
import type { ContentfulStatusCode } from 'hono/utils/http-status';
import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { isJsonObject } from '@/core/json/json-object';
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { CALL_NUMBER } from '@/core/network/api/call-number';
import { addressesSeenAt, isOwnOrigin } from '../addresses';
import { BusinessError } from '../business-error';
import type { Call, Endpoint, Family } from '../endpoint';
import type { Service } from '../service';
import { doneRequests } from '../world/done-requests';
import { type Person, people } from '../world/people/people';
import { sessions } from '../world/people/sessions';
import { deviceOf } from './device-of';
import { faults, isTool } from './faults';

type Api = { Bindings: HttpBindings };

const SUCCESS = '00000';
const NOT_SIGNED_IN = 'A00004';
const LARGEST_BODY = 2 ** 20;

/** The service's HTTP API: every family's endpoints in the one envelope, and a clear no for those that nobody fills. */
export function apiApp(service: Service, families: readonly Family[]): Hono<Api> {
  const app = new Hono<Api>();
  const comesFromHere = (context: Context, origin: string | undefined) =>
    isOwnOrigin(origin, addressesSeenAt(context.req.url, service.port));

  app.use(
    cors({ origin: (origin, context) => (comesFromHere(context, origin) ? origin : null), maxAge: 600 }),
  );
  app.use(async (context, next) => {
    // Whatever else is open in the same browser has no business here.
    if (!comesFromHere(context, context.req.header('origin'))) return context.text('Forbidden', 403);
    return next();
  });
  app.use(faults(service, 'api'));
  app.use(
    bodyLimit({ maxSize: LARGEST_BODY, onError: (context) => refuse(context, 413, '413', '内容太大了') }),
  );
  app.get('/', (context) => context.text('Morvane API'));

  const rows = families.flatMap((family) => family.endpoints.map((endpoint) => ({ family, endpoint })));
  const taken = new Set<string>();
  for (const { family, endpoint } of rows.sort((a, b) => byPrecision(a.endpoint, b.endpoint))) {
    const name = `${endpoint.method} ${endpoint.path}`;
    if (taken.has(name)) throw new Error(`Two families answer ${name}`);
    taken.add(name);
    app.on(endpoint.method, endpoint.path, async (context) => {
      const answer = await answerOnce(endpoint, await callOf(context, service, endpoint), context.req.url);
      // A stream of events, say, has no envelope.
      if (answer instanceof Response) return answer;
      if (isTool(endpoint.path)) return json(context, 200, answer ?? null);
      return json(context, 200, { code: SUCCESS, data: answer ?? null, success: true }, family.digits);
    });
  }

  app.notFound((context) => refuse(context, 501, '501', `${context.req.method} ${context.req.path}`));
  app.onError((error, context) => {
    if (error instanceof BusinessError) return refuse(context, error.status, error.code, error.message);
    console.error(`${context.req.method} ${context.req.path}`, error);
    return refuse(context, 500, '500', '服务开小差了，请稍后再试');
  });
  return app;
}

/**
 * A call that comes again under its number, even while the first is under way, hears what came of that. One that asks for
 * something else under that number is refused: what was done then isn't what is wanted now.
 */
async function answerOnce(endpoint: Endpoint, call: Call<Person | null>, url: string): Promise<unknown> {
  const number = call.header(CALL_NUMBER);
  if (!number || !call.user) return endpoint.answer(call);
  const name = `${call.user.id} ${endpoint.method} ${endpoint.path} ${number}`;
  const asked = JSON.stringify([url, call.wholeBody]);
  const done = await call.world
    .get(doneRequests)
    .once(name, async () => ({ asked, answer: await endpoint.answer(call) }));
  if (done.asked !== asked) throw new BusinessError('409', '上一次提交已完成，请核对后重新提交');
  return done.answer;
}

/** Fixed words before names, so that `/fans/mine` isn't taken for a `/fans/:id`. */
function byPrecision(a: Endpoint, b: Endpoint): number {
  const [first, second] = [a, b].map(({ path }) => path.replaceAll(':', '\uffff')) as [string, string];
  return first < second ? -1 : Number(first > second);
}

async function callOf(
  context: Context<Api>,
  service: Service,
  endpoint: Endpoint,
): Promise<Call<Person | null>> {
  const { req } = context;
  const token = req.header('authorization');
  const user = personWith(service, token);
  // A token that has run out is refused where a guest would be let in, too: else its owner would get a guest's answer.
  const isRefused = endpoint.caller === 'user' || (token && endpoint.path.startsWith('/p/'));
  if (!user && isRefused) throw new BusinessError(NOT_SIGNED_IN, '请先登录', 401);
  const wholeBody = read(await req.text());
  return {
    ...service,
    user,
    device: deviceOf(req.url, req.header('referer')),
    path: req.param(),
    query: new JsonObjectReader(req.query()),
    body: new JsonObjectReader(isJsonObject(wholeBody) ? wholeBody : {}),
    wholeBody,
    header: (name) => req.header(name) ?? null,
    addresses: addressesSeenAt(req.url, service.port),
  };
}

/** The app sends the token as it was given, without a word before it. */
function personWith({ world }: Service, token: string | undefined): Person | null {
  const id = token && world.get(sessions).personOf(token);
  return (id && world.get(people).get(id)) || null;
}

/** Some bodies are a bare text, which is no JSON. */
function read(body: string): unknown {
  if (!body) return null;
  try {
    return decodeJson(body);
  } catch {
    return body;
  }
}

function refuse(context: Context, status: ContentfulStatusCode, code: string, msg: string) {
  return json(context, status, { code, msg, success: false });
}

function json(
  context: Context,
  status: ContentfulStatusCode,
  value: unknown,
  digits?: readonly string[],
): Response {
  return context.body(encodeJson(value, digits), status, { 'Content-Type': 'application/json' });
}

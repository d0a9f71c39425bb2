/**
 * An endpoint is a row in its family's table: method and path, what of the arguments goes where, how the answer is
 * read. `apiOf` turns a table into an object with one method for each row:
 *
 *     const dramaRows = {
 *       getDetail: get('/p/video/detail/{videoId}', { read: readDrama, empty: () => emptyDrama }),
 *       search: get('/p/video/search', { query: (ask: { size: number; categoryId?: string }) => ask, read: readPage }),
 *     };
 *     await dramaApi.getDetail({ videoId: '42' });
 */
import { randomHex } from '../../crypto/random-hex';
import type { Container } from '../../state/container';
import { provide, type Ref } from '../../state/provider';
import { type ApiHttpClient, type ApiRequest, apiHttpClientProvider } from '../api-http-client';
import type { HttpMethod } from '../http-request';
import { CALL_NUMBER, type MadeAgain } from './call-number';
import { UnansweredCalls } from './unanswered-calls';

type Options = ApiRequest<unknown>;

/** A is what the method takes, T what is read, E what stands for an answer without data. */
interface Row<A, T, E> {
  /** The path's segments, where they aren't the arguments of their names as they came. */
  readonly segments?: (ask: A) => Readonly<Record<string, string | number>>;
  readonly query?: (ask: A) => Options['query'];
  readonly body?: (ask: A) => unknown;
  /** Fields of the body that go out as numbers. A text there that is no whole number fails before anything is sent. */
  readonly digits?: readonly string[];
  /** The same for fields that may hold something else, which then goes out as a text without blanks around it. */
  readonly digitsIfWhole?: readonly string[];
  readonly headers?: (ask: A, container: Container) => Options['headers'] | Promise<Options['headers']>;
  readonly contentType?: null;
  readonly flags?: (ask: A) => Options['flags'];
  readonly signal?: (ask: A) => Options['signal'];
  /**
   * It moves money, or would say or do something twice: the line may repeat it, and it still happens once. So may whoever
   * tries again, with the same `callNumber` among the arguments.
   */
  readonly happensOnce?: true;
  /**
   * The same where no caller keeps a number: whoever asks for the same again after a lost answer makes the same call, and
   * hears what became of it. Else it would be refused, undo what was done, or do it twice.
   */
  readonly sameWhenAskedAgain?: true;
  /** It only reads, though it isn't a GET. */
  readonly changesNothing?: true;
  /** There is nothing to ask for: the same as an answer without data, but nothing is sent. */
  readonly skipIf?: (ask: A) => boolean;
  /** Without it the answer's data is nobody's business: the method ends when the service has said yes. */
  readonly read?: (data: unknown, ask: A) => T;
  /** The result for an answer without data; null when there is no such rule. May throw. */
  readonly empty?: (ask: A) => E;
}

export interface Endpoint<A, T> extends Row<A, unknown, unknown> {
  readonly method: HttpMethod;
  readonly path: string;
  /** Only a type: what the method answers. */
  readonly answer?: T;
}

type SegmentName<Path extends string> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | SegmentName<Rest>
  : never;
type Ask<Path extends string, A> = A & { readonly [Name in SegmentName<Path>]: string | number };

export const get = endpoint('GET');
export const post = endpoint('POST');
export const put = endpoint('PUT');
/** Named so because `delete` is taken. */
export const remove = endpoint('DELETE');

function endpoint(method: HttpMethod) {
  return <Path extends string, A, T = null, E = null>(
    path: Path,
    row: Row<Ask<Path, A>, T, E> = {},
  ): Endpoint<Ask<Path, A>, Answer<NonNullable<T>, E>> => ({ method, path, ...row });
}

/** What is read as null is no data, too. */
type Answer<T, E> = [E] extends [T] ? T : T | E;

// biome-ignore lint/suspicious/noExplicitAny: rows of whatever type.
type Rows = Readonly<Record<string, Endpoint<any, any>>>;

type Method<Row> =
  Row extends Endpoint<infer A, infer T>
    ? keyof A extends never
      ? () => Promise<T>
      : (ask: A) => Promise<T>
    : never;

export type ApiOf<R extends Rows> = { readonly [Name in keyof R]: Method<R[Name]> };

export function apiOf<R extends Rows>(ref: Ref, rows: R): ApiOf<R> {
  const client = ref.handle(apiHttpClientProvider);
  const { container } = ref;
  /** The last act, if its answer was lost. Any other one may have undone it, and another user's is another one. */
  const lastActProvider = provide('lastAct', () => ({ lost: new UnansweredCalls() }), { keep: 'account' });

  const call = (row: Endpoint<unknown, unknown>, ask: unknown) => {
    const go = (callNumber?: string) => send(client, container, row, ask, callNumber);
    if (row.method === 'GET' || row.changesNothing) return go();
    const act = [row.method, row.path, ask];
    const last = container.read(lastActProvider);
    if (!row.sameWhenAskedAgain || !last.lost.has(act)) last.lost = new UnansweredCalls();
    return row.sameWhenAskedAgain ? last.lost.make(act, go) : go();
  };
  const method =
    (row: Endpoint<unknown, unknown>) =>
    async (ask: unknown = {}) =>
      row.skipIf?.(ask) ? nothing(row, ask) : call(row, ask);
  return Object.fromEntries(Object.entries(rows).map(([name, row]) => [name, method(row)])) as ApiOf<R>;
}

const nothing = <A>(row: Endpoint<A, unknown>, ask: A): unknown => row.empty?.(ask) ?? null;

async function send<A>(
  client: ApiHttpClient,
  container: Container,
  row: Endpoint<A, unknown>,
  ask: A,
  callNumber = (ask as MadeAgain).callNumber,
): Promise<unknown> {
  const { method, path, digits = [], digitsIfWhole = [], contentType } = row;
  const segments = row.segments?.(ask) ?? (ask as Readonly<Record<string, string | number>>);
  const answer = await client.request(
    method,
    path.replace(/\{(\w+)\}/g, (_, name: string) => segmentOf(segments[name])),
    {
      query: row.query?.(ask),
      data: withWholeNumbers(row.body?.(ask), row),
      digitFields: [...digits, ...digitsIfWhole],
      headers: {
        ...((row.happensOnce || row.sameWhenAskedAgain) && { [CALL_NUMBER]: callNumber ?? randomHex(16) }),
        ...(await row.headers?.(ask, container)),
      },
      contentType,
      flags: row.flags?.(ask),
      signal: row.signal?.(ask),
      parser: (data) => row.read?.(data, ask),
    },
  );
  return answer ?? nothing(row, ask);
}

/** One segment and nothing else, whatever a link or a page has put there. */
export function segmentOf(value: string | number | undefined): string {
  const text = String(value ?? '').trim();
  if (['', '.', '..'].includes(text)) throw new Error(`"${text}" can't stand in an address`);
  return encodeURIComponent(text.toWellFormed());
}

type Numbers = Pick<Endpoint<never, unknown>, 'digits' | 'digitsIfWhole'>;

function withWholeNumbers(value: unknown, row: Numbers, field = ''): unknown {
  if (Array.isArray(value)) return value.map((item) => withWholeNumbers(item, row, field));
  if (typeof value === 'string') return withWholeNumber(value, row, field);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [name, withWholeNumbers(inner, row, name)]),
  );
}

function withWholeNumber(text: string, { digits, digitsIfWhole }: Numbers, field: string): string {
  const mustBeOne = digits?.includes(field);
  if (!mustBeOne && !digitsIfWhole?.includes(field)) return text;
  if (/^\s*[+-]?\d+\s*$/.test(text)) return String(BigInt(text));
  if (mustBeOne) throw new Error(`"${text}" is not a whole number`);
  return text.trim();
}

import type { JsonObjectReader } from '@/core/json/json-object-reader';
import type { Addresses } from './addresses';
import type { Service } from './service';
import type { Person } from './world/people/people';

/**
 * One family of endpoints: a file in `families/` that exports a value of this type is found by itself. What an endpoint
 * answers goes out in the envelope; a `BusinessError` that it throws does too. Endpoints below `/dev/` are for
 * development and answer plain JSON.
 */
export interface Family {
  endpoints: readonly Endpoint[];
  /** Fields of the replies whose texts of digits go out as bare numbers. */
  digits?: readonly string[];
}

export interface Endpoint {
  method: Method;
  path: string;
  caller: keyof Callers;
  answer(call: Call<Person | null>): unknown;
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/** Who may call, and so who the handler finds as `call.user`. */
interface Callers {
  anybody: Person | null;
  user: Person;
}

export interface Call<User, Path extends string = string> extends Service {
  user: User;
  device: string;
  /** The parts of the path that its row names with a colon. */
  path: Record<NamesIn<Path>, string>;
  query: JsonObjectReader;
  /** The fields of the body; none when the body is no object. */
  body: JsonObjectReader;
  /** The body as it came, for those that are a list or a bare text. */
  wholeBody: unknown;
  header(name: string): string | null;
  /** The service's addresses as this caller knows them. */
  addresses: Addresses;
}

type NamesIn<Path extends string> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? Name | NamesIn<Rest>
  : Path extends `${string}:${infer Name}`
    ? Name
    : never;

function rowFor(method: Method) {
  return <Path extends string, Caller extends keyof Callers>(
    path: Path,
    caller: Caller,
    answer: (call: Call<Callers[Caller], Path>) => unknown,
  ): Endpoint => ({ method, path, caller, answer: answer as Endpoint['answer'] });
}

export const get = rowFor('GET');
export const post = rowFor('POST');
export const put = rowFor('PUT');
export const del = rowFor('DELETE');

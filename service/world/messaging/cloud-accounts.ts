import { people } from '../people/people';
import { worldPart } from '../world';
import { CUSTOMER_SERVICE } from './conversations';

/** How somebody's messages are signed. */
export interface Signed {
  nickName: string | null;
  faceUrl: string | null;
}

/** The memory of a message that was sent twice, because its sender never heard that it had come. */
const REMEMBERED = 10_000;

export class CloudAccounts {
  private readonly own = new Map<string, Partial<Signed>>();
  private readonly taken = new Map<string, unknown>();
  /** Signatures that ended before their time. */
  readonly voidSignatures = new Set<string>();

  constructor(private readonly known: (personId: string) => Signed) {}

  signedOf(personId: string): Signed {
    return { ...this.known(personId), ...this.own.get(personId) };
  }

  sign(personId: string, how: Partial<Signed>): void {
    this.own.set(personId, { ...this.own.get(personId), ...how });
  }

  /** Does the work once for each key, and afterwards answers what came of it. */
  once<T>(key: string, work: () => T): T {
    if (!this.taken.has(key)) this.taken.set(key, work());
    const answer = this.taken.get(key) as T;
    if (this.taken.size > REMEMBERED) this.taken.delete(this.taken.keys().next().value as string);
    return answer;
  }
}

export const cloudAccounts = worldPart(
  'cloudAccounts',
  ({ world }) =>
    new CloudAccounts((personId) => {
      const person = world.get(people).get(personId);
      const nickName = person?.nickName ?? (personId === CUSTOMER_SERVICE ? '墨凡客服' : null);
      return { nickName, faceUrl: person?.avatar ?? null };
    }),
);

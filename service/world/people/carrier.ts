import { worldPart } from '../world';

/**
 * The carriers' word for a phone's number. It comes from the phone: `sim.<number>.<something new>`, each good for one
 * sign-in.
 */
export class Carrier {
  private readonly seen = new Set<string>();

  numberOf(token: string): string | null {
    const [, number] = /^sim\.(1\d{10})\.[\w-]{16,}$/.exec(token) ?? [];
    if (!number || this.seen.has(token)) return null;
    this.seen.add(token);
    return number;
  }
}

export const carrier = worldPart('carrier', () => new Carrier());

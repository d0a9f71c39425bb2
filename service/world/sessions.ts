/*
 * Maps random tokens to person ids in memory: open makes one, personOf answers null for an unknown
 * one, and a token stays good until close removes it.
 */
import { randomUUID } from 'node:crypto';
import { worldPart } from './world';

/** Who is signed in: the person's id by access token. */
export const sessions = worldPart('sessions', () => new Sessions());

export class Sessions {
  private readonly people = new Map<string, string>();

  open(personId: string): string {
    const token = randomUUID();
    this.people.set(token, personId);
    return token;
  }

  personOf(token: string): string | null {
    return this.people.get(token) ?? null;
  }

  close(token: string): void {
    this.people.delete(token);
  }
}

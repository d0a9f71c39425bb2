import { expect, it } from 'vitest';
import { lastReply } from './test-app';

/**
 * One call of every endpoint, in an order in which each finds what it needs: its name, the call, and what must be in
 * the answer. Null is an answer that nobody reads.
 */
export type Rows = Readonly<Record<string, readonly [call: () => Promise<unknown>, answer: unknown]>>;

export const text = expect.stringMatching(/./);
export const bigId = expect.stringMatching(/^\d{19}$/);
/** A list that holds this among others. */
export const some = (record: object) => expect.arrayContaining([expect.objectContaining(record)]);

/** Calls each row once, and sees to it that no method of the clients that they name is without one. */
export function testRows(rows: Rows, app: () => object): void {
  it.each(Object.entries(rows))('%s', async (_, [call, expected]) => {
    const answer = await call();
    if (typeof expected === 'object' && expected !== null && !('asymmetricMatch' in expected))
      expect(answer).toMatchObject(expected);
    else expect(answer).toEqual(expected);
    // A number that had been rounded on its way wouldn't stand in what was sent.
    const numbers = JSON.stringify(answer)?.match(/\d{17,}/g) ?? [];
    if (lastReply()) for (const number of numbers) expect(lastReply()).toContain(number);
  });

  it('is all that the clients offer', () => {
    const clients = new Set(Object.keys(rows).map((name) => name.split('.')[0]));
    const offered = Object.entries(app())
      .filter(([client]) => clients.has(client))
      .flatMap(([client, methods]) => Object.keys(methods).map((method) => `${client}.${method}`));
    expect(Object.keys(rows).sort()).toEqual(offered.sort());
  });
}

import { expect, it } from 'vitest';
import type { RecordReader } from '../../json/record';

/** The forms in which the service sends the same thing, and what they mean. */
export function testReadings(
  rows: readonly (readonly [reader: RecordReader<unknown>, json: unknown, meaning: object])[],
) {
  it.each(rows)('%# %j', (reader, json, meaning) => expect(reader.fromJson(json)).toMatchObject(meaning));
}

/** What can't be read, and what is said of it. */
export function testRefusals(
  rows: readonly (readonly [reader: RecordReader<unknown>, json: unknown, message: string])[],
) {
  it.each(rows)('%# %j is refused', (reader, json, message) =>
    expect(() => reader.fromJson(json)).toThrow(message),
  );
}

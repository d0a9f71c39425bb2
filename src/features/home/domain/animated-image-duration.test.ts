/*
 * Builds tiny GIF and PNG files in memory and compares the sum of their frame delays with the
 * milliseconds expected.
 */
import { expect, it } from 'vitest';
import { animatedImageDuration } from './animated-image-duration';

const bytes = (base64: string) => new Uint8Array(Buffer.from(base64, 'base64'));

const gif = bytes(
  'R0lGODlhAgACAIAAAExpcf8AACH/C05FVFNDQVBFMi4wAwEAAAAh+QQFDAAAACwAAAAAAgACAAACAoxTACH5BAUeAAAALAAAAAACAAIAgExpcQAA/wICjFMAIfkEBQAAAAAsAAAAAAIAAgCATGlxAIAAAgKMUwA7',
);

/** A part of a PNG file: its length, its name, what it says and four bytes to check it by. */
const chunk = (name: string, ...data: number[]) => [
  ...[0, 0, 0, data.length],
  ...Buffer.from(name),
  ...data,
  ...[0, 0, 0, 0],
];
/**
 * The 20 zeros push the delay to bytes 28 to 31 of the chunk, counted from its length field, which
 * is where the reader looks for it.
 */
const frame = (numerator: number, denominator: number) =>
  chunk('fcTL', ...Array<number>(20).fill(0), 0, numerator, 0, denominator, 0, 0);
const png = (...chunks: number[][]) => new Uint8Array([...Array<number>(8).fill(0), ...chunks.flat()]);

it('adds up the delays of a GIF, where none stands for the browsers’ own', () => {
  expect(animatedImageDuration(gif)).toBe(120 + 300 + 100);
  // Cut off after the first frame: bytes past the end read as 0, which ends the loop.
  expect(animatedImageDuration(gif.subarray(0, 60))).toBe(120);
});

it('adds up the delays of a PNG, told as parts of a second', () => {
  // 1/4 s is 250 ms. A denominator of 0 counts as 100, so 30/0 is 300 ms.
  expect(animatedImageDuration(png(chunk('IHDR', 1), frame(1, 4), chunk('fdAT', 1, 2), frame(30, 0)))).toBe(
    550,
  );
  expect(animatedImageDuration(png(chunk('IHDR', 1), chunk('IDAT', 1)))).toBe(0);
});

/** What lossless decoding costs for a reply of 1 MB, from its bytes to the object, beside `JSON.parse`. */
import { decodeJson } from '../src/core/json/json-codec.ts';

const LENGTH = 1_000_000;
const ROUNDS = 200;

/**
 * The id is pasted into the JSON as it stands, so the inner quotes alone make the third case a
 * text and the fourth a number. That number is beyond 2^53, where `JSON.parse` rounds.
 */
const replies: [name: string, id: string, title: string][] = [
  ['no large integers', '4711', 'Evening market'],
  ['no large integers, Chinese', '4711', '夜市直播间'],
  ['identifiers as texts', '"1234567890123456789"', 'Evening market'],
  ['identifiers as numbers', '1234567890123456789', 'Evening market'],
];

for (const [name, id, title] of replies) {
  const bytes = new TextEncoder().encode(replyOf(id, title));
  const decoder = new TextDecoder();
  // Both ways include decoding the bytes, so the ratio is that of the whole path.
  const plain = () => timeOf(() => JSON.parse(decoder.decode(bytes)));
  const lossless = () => timeOf(() => decodeJson(decoder.decode(bytes)));
  const times: number[] = [];
  const ratios: number[] = [];
  // Side by side and in changing order, since the machine's own speed drifts.
  for (let round = 0; round < ROUNDS; round++) {
    const first = round % 2 === 0 ? plain() : lossless();
    const second = round % 2 === 0 ? lossless() : plain();
    // Only the lossless time is kept here. With 6 ms for it and 4 ms for `JSON.parse`, the ratio
    // is 1.5 in either order.
    times.push(round % 2 === 0 ? second : first);
    ratios.push(round % 2 === 0 ? second / first : first / second);
  }
  console.log(
    `${name.padEnd(27)} ${median(ratios).toFixed(2)} times JSON.parse (${median(times).toFixed(1)} ms)`,
  );
}

function replyOf(id: string, title: string): string {
  const records: string[] = [];
  // Counts characters, so the Chinese reply has more bytes.
  for (let length = 0, i = 0; length < LENGTH; i++) {
    const record =
      `{"id":${id},"title":"${title} ${i}","cover":"https://cdn.morvane.example/covers/${i}.jpg","online":${i % 997},` +
      `"price":${(i * 0.37).toFixed(2)},"living":true,"tags":["music","dance"],"startTime":${1767225600000 + i}}`;
    length += record.length;
    records.push(record);
  }
  // An array in a template is joined with commas, just what JSON needs between records.
  return `{"code":"00000","success":true,"data":{"records":[${records}]}}`;
}

function timeOf(work: () => unknown): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}

function median(figures: number[]): number {
  // Sorts the caller's array in place. Of 200 figures it takes the one at index 100.
  return figures.sort((a, b) => a - b)[figures.length >> 1] as number;
}

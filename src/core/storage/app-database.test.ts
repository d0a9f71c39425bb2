/*
 * Runs `AppDatabase` against a fake worker made of a map and a list of open commits. A write is
 * recorded in `commits` as soon as it is asked for, but reaches `rows` only once the test resolves
 * its `end`. So a test can hold one commit open, make further changes, and see how they are
 * grouped and who is told of a failure.
 */
import { expect, test } from 'vitest';
import { type Deferred, deferred } from '../async/deferred';
import { AppDatabase, type CacheTableData, type DatabaseCall } from './app-database';

/** A worker whose commits end when a test says so. */
function slowDatabase() {
  const rows = new Map<string, CacheTableData>();
  const commits: { readonly keys: readonly string[]; readonly end: Deferred<void> }[] = [];
  const database = new AppDatabase(async (call: DatabaseCall) => {
    if ('read' in call) return rows.get(call.read) ?? null;
    const commit = { keys: call.write.map(([key]) => key), end: deferred<void>() };
    commits.push(commit);
    await commit.end.promise;
    for (const [key, row] of call.write) row ? rows.set(key, row) : rows.delete(key);
  });
  return { database, commits, rows };
}

const row = (key: string, value: string) => ({ key, value, expiration: 1 });
/**
 * A timer's turn comes after the promise callbacks that are already waiting, so by then the queue
 * has handed its next commit to the fake.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

test('what changes during a commit goes into the next one, each key once, and can be read meanwhile', async () => {
  const { database, commits, rows } = slowDatabase();
  const first = database.insertCache(row('a', '1'));
  await settle();
  const later = [
    database.insertCache(row('b', '1')),
    database.insertCache(row('b', '2')),
    database.insertCache(row('c', '1')),
    database.deleteCache('c'),
  ];
  // The fake has neither row yet: '2' comes from the changes still waiting, where the second
  // insert replaced the first.
  expect((await database.getCache('b'))?.value).toBe('2');
  expect(await database.getCache('c')).toBeNull();
  await settle();
  expect(commits.map(({ keys }) => keys)).toEqual([['a']]);

  commits[0]?.end.resolve();
  await first;
  await settle();
  // 'c' goes along although it was inserted and deleted meanwhile: its last change is a null,
  // which is written as a deletion.
  expect(commits.map(({ keys }) => keys)).toEqual([['a'], ['b', 'c']]);
  commits[1]?.end.resolve();
  await Promise.all(later);
  expect([...rows.values()]).toEqual([row('a', '1'), row('b', '2')]);
});

test('a commit that fails fails those who are in it and nobody else', async () => {
  const { database, commits } = slowDatabase();
  const first = database.insertCache(row('a', '1'));
  await settle();
  const second = database.insertCache(row('b', '1'));
  // By now 'b' waits for a commit of its own, so this rejection reaches only the promise of 'a',
  // and the queue must go on after it.
  commits[0]?.end.reject(new Error('full'));
  await expect(first).rejects.toThrow('full');
  await settle();
  commits[1]?.end.resolve();
  await second;
  expect((await database.getCache('b'))?.value).toBe('1');
});

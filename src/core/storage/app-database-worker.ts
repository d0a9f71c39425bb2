/**
 * Owns the connection to the cache's SQLite file, since only a worker may write files in place. The worker's name is
 * that of the folder which holds the file, a different one on each device.
 *
 * All that is stored can be had again from the service. So whatever SQLite finds wrong with the file ends the same
 * way: an empty file takes its place, and the call that met the fault runs once more. For the same reason nothing
 * waits for the disk: a killed app loses nothing, and a device that loses its power may lose the file.
 *
 * A browser lets one page at a time have the files. Another page of the same device waits until this one rests. Where
 * there are no files at all, the database lives in memory.
 */
import openSqlite, { type Database, type SAHPoolUtil, type Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { type Cancel, clock } from '../async/clock';
import { SerialQueue } from '../async/serial-queue';
import { answerCalls } from '../async/worker-calls';
import { Log } from '../log/log';
import type { DatabaseCall } from './app-database';

const FOLDER = self.name;
const FILE = '/app_db.sqlite';
/** Replies are long texts: with large pages they take few writes. */
const SCHEMA = `
  PRAGMA page_size = 16384;
  PRAGMA synchronous = OFF;
  PRAGMA journal_mode = PERSIST;
  CREATE TABLE IF NOT EXISTS cache_table (
    "key" TEXT NOT NULL PRIMARY KEY,
    "value" TEXT NOT NULL,
    "expiration" INTEGER NOT NULL
  )`;

const REST_AFTER_MS = 500;

let sqlite: Sqlite3Static;
let database: Database | null = null;
/** Set from the first opening on, unless there are no files. */
let pool: SAHPoolUtil | null = null;
/** Set while this page has the files. */
let releaseFiles: (() => void) | null = null;
let isInMemory = false;
let rest: Cancel = () => {};

const queue = new SerialQueue();
answerCalls<DatabaseCall>((call) => queue.add(() => answer(call)));

async function answer(call: DatabaseCall): Promise<unknown> {
  rest();
  sqlite ??= await openSqlite();
  if (!releaseFiles && !isInMemory) await takeFiles();
  try {
    return run(database ?? connect(), call);
  } catch (error) {
    Log.w('[AppDatabase] the file is of no use, an empty one takes its place', error);
    database?.close();
    for (const name of [FILE, `${FILE}-journal`]) pool?.unlink(name);
    return run(connect(), call);
  } finally {
    if (releaseFiles) rest = clock.after(REST_AFTER_MS, () => queue.add(letFilesGo));
  }
}

function connect(): Database {
  database = pool ? new pool.OpfsSAHPoolDb(FILE) : new sqlite.oo1.DB();
  return database.exec(SCHEMA);
}

function run(db: Database, call: DatabaseCall): unknown {
  if ('read' in call && call.read === '') return db.selectValues('SELECT "key" FROM cache_table');
  if ('read' in call) return db.selectObject('SELECT * FROM cache_table WHERE "key" = ?', call.read) ?? null;
  return db.transaction(() => {
    for (const [key, row] of call.write) {
      if (row) {
        const bind = [key, row.value, row.expiration];
        db.exec({ sql: 'INSERT OR REPLACE INTO cache_table VALUES (?, ?, ?)', bind });
      } else {
        db.exec({ sql: 'DELETE FROM cache_table WHERE "key" = ?', bind: [key] });
      }
    }
  });
}

async function takeFiles(): Promise<void> {
  try {
    releaseFiles = await lock(FOLDER);
    if (pool) await pool.unpauseVfs();
    // Without the last option a pool that can't be opened is deleted.
    else pool = await sqlite.installOpfsSAHPoolVfs({ directory: FOLDER, preserveOnInitFailure: true });
  } catch (error) {
    Log.w('[AppDatabase] there are no files, the database ends with the page', error);
    releaseFiles?.();
    releaseFiles = null;
    pool = null;
    isInMemory = true;
  }
}

function letFilesGo(): void {
  database?.close();
  database = null;
  pool?.pauseVfs();
  releaseFiles?.();
  releaseFiles = null;
}

/** Ends when no other page holds the lock. Answers how to release it. */
function lock(name: string): Promise<() => void> {
  return new Promise((resolve, reject) => {
    const held = () => new Promise<void>((release) => resolve(release));
    navigator.locks.request(name, held).catch(reject);
  });
}

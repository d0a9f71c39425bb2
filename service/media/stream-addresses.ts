import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { clock } from '@/core/async/clock';
import type { Addresses } from '../addresses';

/** An address opens a stream for so long. Who already watches goes on; who sends comes back with the address it has. */
const lifeSeconds = { push: 24 * 3600, pull: 10 * 60 };
const secret = randomBytes(32);

/** What an address lets its holder do. */
export interface StreamPass {
  way: 'push' | 'pull';
  streamId: string;
  /** Who pushes, as the service named them when it gave the address out, or who watches, by id. */
  holder: string;
}

const WORKSHOP = 'workshop-';

/** A stream for those who build the app. It belongs to no broadcast, and nobody misses one. */
export const workshopStream = (name: string): string => `${WORKSHOP}${name}`;
export const isWorkshopStream = (streamId: string): boolean => streamId.startsWith(WORKSHOP);

/** How often a holder's addresses were withdrawn. Only those that were signed since then are good. */
const withdrawals = new Map<string, number>();

/** Where a picture is sent to. `holder` tells one attempt from the next: the service hears it again with the first picture. */
export function pushAddress(addresses: Addresses, streamId: string, holder: string): string {
  return addressOf(addresses, { way: 'push', streamId, holder });
}

/** Where a viewer gets a stream from. A new one for the same stream and viewer differs in txSecret and txTime alone. */
export function pullAddress(addresses: Addresses, streamId: string, viewerId: string): string {
  return addressOf(addresses, { way: 'pull', streamId, holder: viewerId });
}

/** Null for an address that has run out, was withdrawn or isn't the service's own. */
export function readAddress(address: string): StreamPass | null {
  if (!URL.canParse(address)) return null;
  const { pathname, searchParams } = new URL(address);
  const way = (['push', 'pull'] as const).find((way) => pathname === pathOf(way));
  const [streamId, holder, until, seal] = ['stream', 'holder', 'txTime', 'txSecret'].map(
    (name) => searchParams.get(name) ?? '',
  ) as [string, string, string, string];
  if (!way || Number.parseInt(until, 16) <= clock.now() / 1000) return null;
  const pass = { way, streamId, holder };
  const [given, right] = [Buffer.from(seal), Buffer.from(sealOf(pass, until))];
  return given.length === right.length && timingSafeEqual(given, right) ? pass : null;
}

/** The addresses that this holder has are good for nothing any more. */
export function withdrawAddresses(pass: StreamPass): void {
  const key = keyOf(pass);
  withdrawals.set(key, (withdrawals.get(key) ?? 0) + 1);
}

export const pathOf = (way: StreamPass['way']): string => `/media/${way}`;

function addressOf({ api }: Addresses, pass: StreamPass): string {
  const address = new URL(pathOf(pass.way), api.replace('http', 'ws'));
  const until = Math.floor(clock.now() / 1000 + lifeSeconds[pass.way]).toString(16);
  address.search = new URLSearchParams({
    stream: pass.streamId,
    holder: pass.holder,
    txSecret: sealOf(pass, until),
    txTime: until,
  }).toString();
  return address.href;
}

const keyOf = ({ way, streamId, holder }: StreamPass) => JSON.stringify([way, streamId, holder]);

function sealOf(pass: StreamPass, until: string): string {
  const key = keyOf(pass);
  return createHmac('sha256', secret)
    .update(`${key}/${until}/${withdrawals.get(key) ?? 0}`)
    .digest('hex');
}

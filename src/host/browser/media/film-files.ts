import { Env } from '@/core/config/env';
import type { VodFile } from '../../channels/vod-player';

/** Where the film's host has it. Fails for whoever has no right to it. */
export async function findFilm({ appId, fileId, psign }: VodFile): Promise<string> {
  const address = `${Env.instance.baseUrl}/vod/${appId}/${fileId}?psign=${encodeURIComponent(psign)}`;
  const reply = await fetch(address);
  if (!reply.ok) throw new Error(`The film's host answers ${reply.status}`);
  const { data } = await reply.json();
  return data.url;
}

/** Fetches so many bytes of the size that comes nearest, for the browser to keep until a player wants them. */
export async function fetchBeginning(address: string, bytes: number, height: number): Promise<void> {
  const sizes = await (await fetch(address)).text();
  const found = [...sizes.matchAll(/RESOLUTION=\d+x(\d+)\n(.+)/g)].map(([, high, path = '']) => ({
    difference: Math.abs(Number(high) - height),
    path,
  }));
  const [nearest] = found.sort((a, b) => a.difference - b.difference);
  if (!nearest) return;
  const list = new URL(nearest.path, address);
  const parts = (await (await fetch(list)).text())
    .split('\n')
    .filter((line) => line && !line.startsWith('#'));
  const seen = new Set<string>();
  for (let left = bytes; left > 0; ) {
    const next = parts.find((part) => !seen.has(part));
    if (!next) return;
    seen.add(next);
    left -= (await (await fetch(new URL(next, list))).arrayBuffer()).byteLength;
  }
}

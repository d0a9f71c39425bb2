import { createHash, randomUUID } from 'node:crypto';
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';

/** Kept between runs: painting a picture costs more than sending it. */
const FOLDER = fileURLToPath(new URL('../../.cache/pictures/', import.meta.url));

/** Drawings up to this width are only ever shown small: faces, gifts, badges. */
const SMALL = 240;

/** What is being painted, or was lately. */
const painted = new Map<string, Promise<Buffer>>();
const REMEMBERED = 500;

/**
 * A drawing as the bitmap that users would have sent: a phone shows bitmaps without drawing them anew in each size.
 * `width` in pixels; with 0 the picture is sharp on a whole screen.
 */
export function paint(drawing: string, width: number): Promise<Buffer> {
  const name = createHash('sha256').update(`${width}\n${drawing}`).digest('hex');
  const known = painted.get(name);
  if (known) return known;
  const painting = readFile(`${FOLDER}${name}.webp`).catch(() => paintAnew(drawing, width, name));
  painted.set(name, painting);
  painting.catch(() => painted.delete(name));
  const [oldest] = painted.keys();
  if (painted.size > REMEMBERED && oldest) painted.delete(oldest);
  return painting;
}

async function paintAnew(drawing: string, width: number, name: string): Promise<Buffer> {
  const source = Buffer.from(drawing);
  const natural = (await sharp(source).metadata()).width;
  const sharpness = width ? width / natural : natural > SMALL ? 2 : 1;
  const bytes = await sharp(source, { density: 72 * sharpness })
    .webp({ quality: 82, effort: 2 })
    .toBuffer();
  // Several services may paint the same one: each writes its own file and then puts it in place whole.
  const part = `${FOLDER}${name}.${randomUUID()}`;
  await mkdir(FOLDER, { recursive: true });
  await writeFile(part, bytes);
  await rename(part, `${FOLDER}${name}.webp`);
  return bytes;
}

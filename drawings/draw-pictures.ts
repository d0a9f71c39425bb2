/**
 * `npm run pictures [part of a name …]`: draws the app's pictures into assets/, in twice the pixels that they are shown
 * in. The drawings lie in `pictures/`, one file for each group of them.
 */
import { mkdirSync, readdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import sharp from 'sharp';
import type { Drawing } from './drawing';

const root = new URL('..', import.meta.url);
const wanted = process.argv.slice(2);

const groups = await Promise.all(
  readdirSync(new URL('pictures', import.meta.url)).map(
    (file): Promise<{ pictures: Record<string, Drawing> }> => import(`./pictures/${file}`),
  ),
);

for (const [path, drawing] of groups.flatMap(({ pictures }) => Object.entries(pictures))) {
  if (wanted.length > 0 && !wanted.some((part) => path.includes(part))) continue;
  const bytes = await pictureFile(path, drawing);
  const file = new URL(path, root);
  mkdirSync(dirname(file.pathname), { recursive: true });
  writeFileSync(file, bytes);
  console.log(`${path} ${(bytes.length / 1000).toFixed(1)} kB`);
}

async function pictureFile(path: string, { width, height, shapes }: Drawing): Promise<Buffer> {
  const drawn = (scale: number) =>
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}">${shapes}</svg>`;
  if (path.endsWith('.svg')) return Buffer.from(drawn(1));
  const image = sharp(Buffer.from(drawn(2)));
  // A soft fade over half the screen shows every colour that is missing.
  const isWide = width >= 300;
  if (path.endsWith('.webp')) {
    return image.webp({ quality: isWide ? 95 : 82, alphaQuality: isWide ? 100 : 90, effort: 6 }).toBuffer();
  }
  return image
    .png(
      isWide ? { compressionLevel: 9, adaptiveFiltering: true } : { palette: true, quality: 92, effort: 10 },
    )
    .toBuffer();
}

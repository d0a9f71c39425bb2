/**
 * `npm run pictures [part of a name …]`: draws the app's pictures into assets/, in twice the pixels that they are shown
 * in. The drawings lie in `pictures/`, one file for each group of them.
 */
import { mkdirSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';
import { type Drawing, svgOf } from './drawing';
import { filmDrawing } from './film-drawing';

const root = new URL('..', import.meta.url);
const wanted = process.argv.slice(2);

const groups = await Promise.all(
  readdirSync(new URL('pictures', import.meta.url)).map(
    (file): Promise<{ pictures: Record<string, Drawing> }> => import(`./pictures/${file}`),
  ),
);

for (const [path, drawing] of groups.flatMap(({ pictures }) => Object.entries(pictures))) {
  if (wanted.length > 0 && !wanted.some((part) => path.includes(part))) continue;
  const file = fileURLToPath(new URL(path, root));
  mkdirSync(dirname(file), { recursive: true });
  if (path.endsWith('.mp4')) await filmDrawing(drawing, file);
  else writeFileSync(file, await pictureFile(path, drawing));
  console.log(`${path} ${(statSync(file).size / 1000).toFixed(1)} kB`);
}

async function pictureFile(path: string, drawing: Drawing): Promise<Buffer> {
  if (path.endsWith('.svg')) return Buffer.from(svgOf(drawing));
  const image = sharp(Buffer.from(svgOf(drawing, 2)));
  // A soft fade over half the screen shows every colour that is missing.
  const isWide = drawing.width >= 300;
  if (path.endsWith('.webp')) {
    return image.webp({ quality: isWide ? 95 : 82, alphaQuality: isWide ? 100 : 90, effort: 6 }).toBuffer();
  }
  return image
    .png(
      isWide ? { compressionLevel: 9, adaptiveFiltering: true } : { palette: true, quality: 92, effort: 10 },
    )
    .toBuffer();
}

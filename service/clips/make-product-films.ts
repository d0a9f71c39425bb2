/**
 * Makes the films of products, one for each kind of thing that the shops sell: `npx tsx
 * service/clips/make-product-films.ts`, after the things have changed; it needs Chromium and ffmpeg.
 */
import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { FILMED, productPicture } from '../pictures/product-picture';
import { productKinds } from '../world/mall/product-texts';
import { chords } from './chords';
import { filmPage } from './film-page';

const side = 480;
const seconds = 6;
const framesPerSecond = 15;
/** Each is shown for an equal part of the time, and the last one gives way to the first. */
const shots = [0, 1, 3];
const CHANGE = 0.15;

mkdirSync(new URL('./products/', import.meta.url), { recursive: true });
for (const [at, theme] of productPicture.themes.entries()) {
  const [thing] = Object.keys(productKinds.find((kind) => kind.theme === theme)?.things ?? {});
  const scenes = shots.map(
    (shot) => `<div>${productPicture.draw(theme, `${FILMED}.${thing}-${shot}`)}</div>`,
  );
  const file = fileURLToPath(new URL(`./products/${theme}.mp4`, import.meta.url));
  const style = `<style>div { position: absolute; inset: 0; } svg { display: block; }</style>`;
  await filmPage({
    file,
    width: side,
    height: side,
    seconds,
    framesPerSecond,
    sound: chords(seconds, 174.61 * 2 ** ((at % 5) / 12), 220, 196),
    show: async (page, frame) => {
      if (frame === 0)
        await page.locator('body').evaluate((body, html) => {
          body.innerHTML = html;
        }, style + scenes.join(''));
      const now = (frame / (seconds * framesPerSecond)) * shots.length;
      const looks = shots.map((_, shot) => {
        // From 0 to 1 while it is the one that is shown, and a little further while it leaves.
        const way = (now - shot + shots.length) % shots.length;
        const isShown = way < 1 + CHANGE;
        const leaving = Math.max(0, (way - 1) / CHANGE);
        const turn = shot % 2 ? 1 : -1;
        return {
          opacity: isShown ? 1 - leaving : 0,
          zIndex: way > 1 ? 1 : 0,
          transform: `scale(${1.04 + 0.14 * way}) translateX(${turn * (way - 0.5) * 3}%) rotate(${turn * way}deg)`,
        };
      });
      await page.locator('body').evaluate((body, next) => {
        body.querySelectorAll('div').forEach((scene, index) => void Object.assign(scene.style, next[index]));
      }, looks);
    },
  });
}

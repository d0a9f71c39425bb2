/**
 * What 200 fan-club tags in a chat cost in layout, with the processor slowed four times: while the chat moves, and while
 * it gets a new line with every frame, compared with the same chat without tags.
 */
import { openPhone } from './open-phone.ts';

const FRAMES = 600;
const phone = await openPhone({ slowed: 4 });
const { page, cdp } = phone;

await page.goto(`${phone.url}/workshop/domain-views?show=chat`);
const tags = page.locator('[data-section="chat"] [role="img"]');
await tags.nth(199).waitFor({ state: 'attached' });
await page.waitForTimeout(1500);
await cdp.send('Performance.enable');

async function layout(): Promise<{ count: number; ms: number }> {
  const { metrics } = await cdp.send('Performance.getMetrics');
  const value = (name: string) => metrics.find((metric) => metric.name === name)?.value ?? Number.NaN;
  return { count: value('LayoutCount'), ms: value('LayoutDuration') * 1000 };
}

async function measure(name: string, how: 'moves' | 'grows'): Promise<void> {
  const before = await layout();
  await page.evaluate(
    ([how, frames]) =>
      new Promise<void>((resolve) => {
        const chat = document.querySelector('[data-section="chat"] > div') as HTMLElement;
        let frame = 0;
        const step = () => {
          if (frame++ === frames) return resolve();
          if (how === 'moves') chat.scrollTop = frame * 10;
          else {
            // The oldest line makes room for the newest.
            chat.append(chat.firstElementChild as Element);
            chat.scrollTop = 1e6;
          }
          requestAnimationFrame(step);
        };
        requestAnimationFrame(step);
      }),
    [how, FRAMES] as const,
  );
  const after = await layout();
  const each = (total: number) => (total / FRAMES).toFixed(2);
  console.log(
    `${name}: ${each(after.count - before.count)} layouts and ${each(after.ms - before.ms)} ms a frame`,
  );
}

console.log(`${await tags.count()} tags`);
await measure('the chat moves', 'moves');
await measure('a new line a frame', 'grows');
await tags.evaluateAll((all) => {
  for (const tag of all) tag.remove();
});
await measure('the same without tags', 'grows');
await phone.close();

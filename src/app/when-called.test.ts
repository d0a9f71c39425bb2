import { expect, test } from 'vitest';
import { whenCalled } from './when-called';

test('who awaits the object has the object, and its code comes with the first call', async () => {
  let fetched = 0;
  const clock = {
    hour: 7,
    async tell(words: string) {
      return `${words} ${this.hour}`;
    },
  };
  const late = await whenCalled<typeof clock>(async () => {
    fetched++;
    return clock;
  });
  expect(fetched).toBe(0);
  expect(await late.tell('It is')).toBe('It is 7');
});

// @vitest-environment happy-dom
import { createRoot } from 'react-dom/client';
import { expect, it } from 'vitest';
import { fetched } from './fetched';

it('shows a part whose code comes between the first drawing and its effects', async () => {
  const Part = fetched(async () => () => <p>there</p>);
  const root = createRoot(document.body);
  root.render(<Part />);
  // `render` only schedules the work, and `Fetched` draws null at first, so the text is polled for
  // until a later drawing.
  await expect.poll(() => document.body.textContent).toBe('there');
  root.unmount();
});

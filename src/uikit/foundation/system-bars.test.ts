import { expect, it } from 'vitest';
import { type SystemBarStyle, systemBars } from './system-bars';

it('follows the newest wish, and goes back to the one before', async () => {
  const told: SystemBarStyle[] = [];
  const page = systemBars.ask('lightContent');
  systemBars.connect((style) => told.push(style));
  await Promise.resolve();
  const drawer = systemBars.ask('darkContent');
  await Promise.resolve();
  drawer();
  await Promise.resolve();
  // The next page comes as this one goes: nothing in between is told.
  page();
  systemBars.ask('darkContent');
  systemBars.ask('lightContent');
  await Promise.resolve();
  expect(told).toEqual(['lightContent', 'darkContent', 'lightContent']);
});

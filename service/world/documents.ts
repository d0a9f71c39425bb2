import { readdirSync, readFileSync } from 'node:fs';
import { worldPart } from './world';

const folder = new URL('../documents/', import.meta.url);

/**
 * The texts that the service's operators keep, by key: the files of `documents/`, as they once came out of the back
 * office. HTML stands in an object that is written as text; everything else goes out as somebody typed it.
 */
export const documents = worldPart('documents', () => {
  const files = readdirSync(folder).map((name) => {
    const [key = '', kind] = name.split('.');
    const text = readFileSync(new URL(name, folder), 'utf8').trim();
    return [
      key.toUpperCase().replaceAll('-', '_'),
      kind === 'html' ? JSON.stringify({ content: text }) : text,
    ] as const;
  });
  return new Map(files);
});

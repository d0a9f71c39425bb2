import { newIds } from './new-ids';
import { worldPart } from './world';

interface Upload {
  readonly path: string;
  readonly ownerId: string;
}

/** The files that people have a place for in the storage, by id. */
export const uploads = worldPart('uploads', ({ world }) => {
  const all = new Map<string, Upload>();
  return {
    find: (id: string): Upload | null => all.get(id) ?? null,
    add(upload: Upload): string {
      const id = world.get(newIds).next();
      all.set(id, upload);
      return id;
    },
  };
});

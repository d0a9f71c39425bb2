import { readdir } from 'node:fs/promises';

/**
 * What the files of a folder and of those below it export, as far as it is of the wanted kind. So a new family, panel or
 * picture is a new file and nothing else: nobody edits a shared list.
 */
export async function foundIn<T>(folder: URL, wanted: (value: unknown) => value is T): Promise<T[]> {
  const names = await readdir(folder, { recursive: true });
  const wantedNames = names.filter((name) => name.endsWith('.ts') && !name.endsWith('.test.ts')).sort();
  const modules = await Promise.all(wantedNames.map((name) => import(new URL(name, folder).href)));
  return modules.flatMap((module) => Object.values<unknown>(module).filter(wanted));
}

/** Whether a value is an object with all of these members. */
export function hasMembers<T extends object>(...members: (keyof T)[]): (value: unknown) => value is T {
  return (value): value is T =>
    typeof value === 'object' && value !== null && members.every((member) => member in value);
}

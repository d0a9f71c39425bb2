import { existsSync, readdirSync, readFileSync } from 'node:fs';

/** The catalogues by the files that hold them. `LIST` says what is in each. */
const CATALOGUES = {
  AppLocalImageEnum: 'src/uikit/common/image/pictures/app-local-image-enum.ts',
  AppSvgIcon: 'src/uikit/common/image/pictures/app-svg-icon.ts',
  MvSvgIcon: 'src/uikit/common/image/pictures/mv-svg-icon.ts',
};
const LIST = 'assets/pictures.txt';
const SHAPES = '@phosphor-icons/core';

interface Picture {
  readonly path: string;
  /** The icon of the shapes' package that stands for the file. */
  readonly shape: string | null;
}

/**
 * The text of each catalogue's file: one export a picture, each a module of its own, so that a page carries the
 * pictures that it shows and no others. Throws when the list and the files differ.
 */
export function pictureCatalogues(): Record<string, string> {
  const catalogues = readPictureList(readFileSync(LIST, 'utf8'));
  // What lies in assets/pag moves, and is found by its name.
  const files = ['assets/icon', 'assets/images'].flatMap(filesUnder);
  const problems = findPictureProblems([...catalogues.values()].flat(), files, (shape) =>
    existsSync(`node_modules/${SHAPES}/assets/${shapeFile(shape)}`),
  );
  if (problems.length) throw new Error(`Pictures and ${LIST} differ:\n${problems.join('\n')}`);
  return Object.fromEntries(
    Object.entries(CATALOGUES).map(([name, file]) => [file, catalogueText(catalogues.get(name) ?? [])]),
  );
}

export function readPictureList(text: string): Map<string, Picture[]> {
  const catalogues = new Map<string, Picture[]>();
  let pictures: Picture[] = [];
  for (const line of text.split('\n')) {
    const heading = /^\[(\w+)\]$/.exec(line)?.[1];
    if (heading) {
      pictures = [];
      catalogues.set(heading, pictures);
    } else if (line && !line.startsWith('#')) {
      const [path = '', shape = null] = line.split(' = ');
      pictures.push({ path, shape });
    }
  }
  return catalogues;
}

export function findPictureProblems(
  pictures: readonly Picture[],
  files: readonly string[],
  hasShape: (name: string) => boolean,
): string[] {
  const listed = new Set(pictures.map(({ path }) => path));
  const present = new Set(files);
  return [
    ...pictures.flatMap(({ path, shape }) => {
      if (shape === null) return present.has(path) ? [] : [`${path} is missing`];
      if (present.has(path)) return [`${path} is there, and the list names the shape ${shape} for it`];
      return hasShape(shape) ? [] : [`${path} names the shape ${shape}, which doesn't exist`];
    }),
    ...files.filter((file) => !listed.has(file)).map((file) => `${file} is not listed`),
  ];
}

export function catalogueText(pictures: readonly Picture[]): string {
  const names = new Set<string>();
  const lines = pictures.map(({ path, shape }) => {
    const name = memberName(path, names);
    names.add(name);
    const source = shape === null ? `../../../../../${path}` : `${SHAPES}/${shapeFile(shape)}`;
    return `export { default as ${name} } from '${source}';\n`;
  });
  const why = `build/picture-catalogues.ts writes this file from ${LIST}.`;
  return [
    `// biome-ignore-all format: ${why}\n`,
    '// biome-ignore-all assist/source/organizeImports: The pictures stand as in the list.\n',
    ...lines,
  ].join('');
}

/** The file's name in camel case; a second file of the same name has its folder's before it. */
function memberName(path: string, taken: ReadonlySet<string>): string {
  const [folder = '', file = ''] = path.split('/').slice(-2);
  const base = file.replace(/(@2x)?\.\w+$/, '');
  const name = camelCase(base);
  return taken.has(name) ? camelCase(`${folder}_${base}`) : name;
}

function camelCase(name: string): string {
  return name.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());
}

/** `house` is the plain form of a shape; every other ends with its form's name: `house-fill`. */
function shapeFile(shape: string): string {
  const form = /-(bold|duotone|fill|light|thin)$/.exec(shape)?.[1] ?? 'regular';
  return `${form}/${shape}.svg`;
}

function filesUnder(folder: string): string[] {
  return readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = `${folder}/${entry.name}`;
    if (entry.isDirectory()) return filesUnder(path);
    // What begins with a dot was left there by a file manager.
    return entry.name.startsWith('.') ? [] : [path];
  });
}

/** The app's animations as a browser can play them: pictures that move, by their names. */
const films = import.meta.glob<string>('/assets/pag/**/*.avif', {
  query: '?url',
  import: 'default',
  eager: true,
});

const named = (name: string) => Object.keys(films).find((path) => path.endsWith(`/${name}.avif`));

/** Where the film of this file is. Stars stand in for one that only the phone's own player can read. */
export function ownPagFilm(file = ''): string {
  const name = file.slice(file.lastIndexOf('/') + 1).replace(/\.\w+$/, '');
  return films[named(name) ?? named('stars') ?? ''] ?? '';
}

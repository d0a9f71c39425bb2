/** The app's animations as a browser can play them: SVG that moves by itself, and says in `data-ms` for how long. */
const animations = import.meta.glob<string>('/assets/pag/**/*.svg', { query: '?raw', import: 'default' });

/** The animation that has the name of this file; null when the app has none. */
export async function drawnAnimation(file: string): Promise<string | null> {
  const name = file.slice(file.lastIndexOf('/') + 1).replace(/\.\w+$/, '.svg');
  const path = Object.keys(animations).find((path) => path.endsWith(`/${name}`));
  return (path && (await animations[path]?.())) || null;
}

const COUNT = 22;
const COLOURS = ['#ff6f91', '#ffc75f', '#c48af0', '#ff9671', '#ffb3d9', '#9bdeac'];

/** Stars that spring up and fade: what shows in place of a file that only the phone's own player can read. */
export function drawnStars(): string {
  const stars = Array.from({ length: COUNT }, (_, at) => {
    const angle = (at * 137 * Math.PI) / 180;
    const [x, y] = [Math.cos(angle), Math.sin(angle)].map((way) => Math.round(way * (40 + at * 9)));
    const growing = `type="scale" values="0;${1.3 + (at % 3) * 0.6};${1 + (at % 3) * 0.5}" begin="${(at * 0.05).toFixed(2)}s" dur=".6s" fill="freeze"`;
    return `<g transform="translate(${x} ${y})"><path transform="scale(0)" fill="${COLOURS[at % COLOURS.length]}" d="M0-12Q1-1 12 0 1 1 0 12-1 1-12 0-1-1 0-12Z"><animateTransform attributeName="transform" ${growing}/></path></g>`;
  });
  const fading = '<animate attributeName="opacity" to="0" begin="2s" dur=".4s" fill="freeze"/>';
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-180 -320 360 640" data-ms="2400"><g>${stars.join('')}${fading}</g></svg>`;
}

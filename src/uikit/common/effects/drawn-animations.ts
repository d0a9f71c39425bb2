/**
 * The animations that come with the app, drawn here for browsers under the names of their files: SVG that moves by
 * itself, and says in `data-ms` for how long.
 */
const WIDTH = 360;
const HEIGHT = 640;
const MIDDLE = WIDTH / 2;
/** How long the whole picture takes to fade at its end. */
const FADE = 0.4;

const PINKS = ['#ff5fae', '#ff8ac4', '#ff3d7f', '#ffb3d9'];
const FLOWERS = ['#ff6f91', '#ffc75f', '#c48af0', '#ff9671', '#f9f871', '#ffb3d9', '#9bdeac'];

const animations: Readonly<Record<string, () => string>> = {
  /** A rabbit that shows a heart between its paws. */
  bixin_tutu: () =>
    scene(
      3.2,
      row(12, (at) => rise(heart(0.5, PINKS, at), 20 + ((at * 97) % 320), 0.5 + at * 0.13, 1.8)),
      pop(rabbit(), MIDDLE, 400, 0),
      pop(heart(1.5, ['#ff3d7f']), MIDDLE, 452, 0.5),
    ),

  /** Hearts that shoot up and apart. */
  fashe_aixin: () =>
    scene(
      3,
      row(26, (at) => shoot(heart(0.5 + (at % 4) * 0.2, PINKS, at), at, 0.4 + at * 0.05)),
      pop(heart(3.4, ['#ff3d7f']), MIDDLE, 420, 0),
      pop(heart(2.2, ['#ff8ac4']), MIDDLE, 416, 0.25),
    ),

  /** Flowers that open in their paper. */
  huashu: () =>
    scene(
      3.4,
      row(9, (at) => {
        const turn = (at - 4) * 17;
        const [x, y] = around(turn - 90, at % 2 ? 112 : 146);
        return `${line(MIDDLE, 470, MIDDLE + x, 450 + y)}${pop(flower(at), MIDDLE + x, 450 + y, 0.3 + at * 0.12)}`;
      }),
      pop(paper(), MIDDLE, 430, 0),
      row(10, (at) => fall(petal(at), (at * 83) % WIDTH, 1 + at * 0.12)),
    ),

  /** Paper cranes that fly by. */
  zhihe: () =>
    scene(
      3.6,
      row(5, (at) => {
        const height = 470 - at * 70;
        const way = `M-80 ${height + 90}C90 ${height - 60} 190 ${height + 60} 450 ${height - 170}`;
        return along(crane(at), way, [0, 0.35, 0.6, 0.9, 1.1][at] ?? 0, 2.4);
      }),
    ),
};

/** The animation of this file; null when the app has none of that name. */
export function drawnAnimation(file: string): string | null {
  const name = file.slice(file.lastIndexOf('/') + 1).replace(/\.\w+$/, '');
  return animations[name]?.() ?? null;
}

/** What shows in place of a file that only the phone's own player can read. */
export function drawnStars(): string {
  return scene(
    2.4,
    row(22, (at) => {
      const [x, y] = around(at * 137, 40 + at * 9);
      return pop(star(at), MIDDLE + x, HEIGHT / 2 + y, at * 0.05);
    }),
  );
}

// ── movements; times are seconds ────────────────────────────────────────────────────────────────────────────────────

function scene(seconds: number, ...shapes: string[]): string {
  const fading = `<animate attributeName="opacity" to="0" begin="${seconds - FADE}s" dur="${FADE}s" fill="freeze"/>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}" data-ms="${seconds * 1000}"><g>${shapes.join('')}${fading}</g></svg>`;
}

function row(count: number, draw: (at: number) => string): string {
  return Array.from({ length: count }, (_, at) => draw(at)).join('');
}

/** Appears at its place and springs to its size. */
function pop(shape: string, x: number, y: number, begin: number): string {
  const spring = 'type="scale" values="0;1.16;.95;1" keyTimes="0;.55;.8;1"';
  return `<g transform="translate(${x} ${y})"><g transform="scale(0)">${shape}<animateTransform attributeName="transform" ${spring} ${during(begin, 0.6)}/></g></g>`;
}

/** Follows a path, and can be seen only on the way. */
function along(shape: string, path: string, begin: number, seconds: number): string {
  const seen = 'attributeName="opacity" values="0;1;1;0" keyTimes="0;.1;.75;1"';
  return `<g opacity="0">${shape}<animateMotion path="${path}" ${during(begin, seconds)}/><animate ${seen} ${during(begin, seconds)}/></g>`;
}

function rise(shape: string, x: number, begin: number, seconds: number): string {
  return along(shape, `M${x} 560C${x - 30} 420 ${x + 40} 300 ${x} 120`, begin, seconds);
}

function shoot(shape: string, at: number, begin: number): string {
  const [x, y] = around(-90 + ((at * 53) % 130) - 65, 330 + ((at * 31) % 90));
  return along(
    shape,
    `M${MIDDLE} 420Q${MIDDLE + x * 0.3} ${420 + y * 0.9} ${MIDDLE + x} ${420 + y}`,
    begin,
    1.3,
  );
}

function fall(shape: string, x: number, begin: number): string {
  return along(shape, `M${x} 180C${x + 40} 300 ${x - 40} 420 ${x + 20} 600`, begin, 1.8);
}

function during(begin: number, seconds: number): string {
  return `begin="${begin.toFixed(2)}s" dur="${seconds}s" fill="freeze"`;
}

function around(degrees: number, radius: number): [x: number, y: number] {
  const angle = (degrees * Math.PI) / 180;
  return [Math.round(Math.cos(angle) * radius), Math.round(Math.sin(angle) * radius)];
}

// ── shapes, each around its own middle ──────────────────────────────────────────────────────────────────────────────

function heart(size: number, colours: readonly string[], at = 0): string {
  return `<path transform="scale(${size})" fill="${colours[at % colours.length]}" d="M0 28C-46-4-30-34-13-30-5-28-1-22 0-17 1-22 5-28 13-30 30-34 46-4 0 28Z"/>`;
}

function star(at: number): string {
  const colour = FLOWERS[at % FLOWERS.length];
  return `<path transform="scale(${1 + (at % 3) * 0.5})" fill="${colour}" d="M0-12Q1-1 12 0 1 1 0 12-1 1-12 0-1-1 0-12Z"/>`;
}

function flower(at: number): string {
  const petals = row(5, (leaf) => {
    const [x, y] = around(leaf * 72 - 90, 17);
    return `<circle cx="${x}" cy="${y}" r="15"/>`;
  });
  return `<g fill="${FLOWERS[at % FLOWERS.length]}">${petals}</g><circle r="10" fill="#fff3c4"/>`;
}

function petal(at: number): string {
  return `<ellipse rx="9" ry="5" transform="rotate(${at * 40})" fill="${FLOWERS[at % FLOWERS.length]}"/>`;
}

function line(x1: number, y1: number, x2: number, y2: number): string {
  return `<path d="M${x1} ${y1}L${x2} ${y2}" stroke="#6bbf8a" stroke-width="4" stroke-linecap="round" opacity="0"><set attributeName="opacity" to="1" begin=".3s"/></path>`;
}

function paper(): string {
  return `
    <path fill="#ffd6ea" d="M-104-40Q0 30 104-40L30 132H-30Z"/>
    <path fill="#ffb3d9" d="M-104-40Q-40 10 6 6L-12 132H-30Z"/>
    <path fill="#ff3d7f" d="M0 84C-14 62-52 62-46 84-42 100-14 98 0 88 14 98 42 100 46 84 52 62 14 62 0 84ZM-6 88-22 122-6 114 0 92 6 114 22 122 6 88Z"/>`;
}

function rabbit(): string {
  const ear = (side: number) => `
    <g transform="scale(${side} 1) rotate(10 30 -60)">
      <ellipse cx="34" cy="-112" rx="19" ry="56" fill="#fff"/><ellipse cx="34" cy="-106" rx="9" ry="40" fill="#ffc2dd"/>
    </g>`;
  const half = (side: number) => `
    <g transform="scale(${side} 1)">
      <circle cx="30" cy="-14" r="7" fill="#4a3450"/><circle cx="32" cy="-17" r="2.4" fill="#fff"/>
      <ellipse cx="50" cy="6" rx="13" ry="8" fill="#ffb3d0"/>
      <path d="M0 12Q7 20 14 12" fill="none" stroke="#4a3450" stroke-width="3.5" stroke-linecap="round"/>
    </g>`;
  const paw = (side: number) =>
    `<ellipse transform="scale(${side} 1) rotate(-32 50 70)" cx="50" cy="70" rx="18" ry="27" fill="#fff" stroke="#f3dbe8" stroke-width="3"/>`;
  return `${ear(1)}${ear(-1)}
    <path d="M-56 142C-78 70-40 40 0 40S78 70 56 142Q0 164-56 142Z" fill="#fff5fa"/>
    <ellipse rx="84" ry="68" fill="#fff"/>
    ${half(1)}${half(-1)}<ellipse cy="4" rx="6" ry="4.5" fill="#ff7fae"/>
    ${paw(1)}${paw(-1)}`;
}

function crane(at: number): string {
  const [light, middle, dark] = [
    ['#ffd6ea', '#ff9ccb', '#ff6fae'],
    ['#d9e8ff', '#a3c8ff', '#76a9f7'],
    ['#fff0c9', '#ffdb8a', '#ffc14d'],
  ][at % 3] as [string, string, string];
  const flapping = `<animateTransform attributeName="transform" type="scale" values="1 1;1 .25;1 1" dur=".7s" repeatCount="indefinite"/>`;
  return `
    <g transform="scale(${1.3 - at * 0.15}) rotate(-14)">
      <path fill="${dark}" d="M-20 4-78-30-34 22Z"/><path fill="${middle}" d="M18 6 56-44 74-36 60-34 30 22Z"/>
      <g><path fill="${dark}" d="M-14 6 34-74 26 12Z"/>${flapping}</g>
      <path fill="${light}" d="M-36 20 0 0 32 20 0 36Z"/>
      <g><path fill="${middle}" d="M-20 10-26-84 22 12Z"/>${flapping}</g>
    </g>`;
}

import { themeProperty } from './theme-property.ts';
import { type GradientToken, type MvColorScheme, themeTokens } from './theme-tokens.ts';
import { withOpacity } from './with-opacity.ts';

const { color, semantic, input, stateLayers, gradients, fontFamily } = themeTokens;
const fonts = fontFamily.map((name) => (name.includes(' ') ? `"${name}"` : name)).join(', ');

/** What stands in `theme-tokens.css`: every token as a custom property, `--mv-<group>-<name>`. */
export function themeCss(): string {
  const light = schemeLines(color.light);
  const dark = schemeLines(color.dark);
  return [
    '/* biome-ignore-all format: theme-css.ts writes this file. */',
    // The roles are written wherever a theme begins: a value that refers to a colour is settled where it stands.
    rule(':root,\n[data-mv-theme]', [...light, ...roleLines()]),
    rule(
      '[data-mv-theme="dark"]',
      dark.filter((line) => !light.includes(line)),
    ),
    rule(':root', fixedLines()),
    rule('@media (prefers-reduced-motion: reduce)', rule(':root', stillLines()).trimEnd().split('\n')),
    rule(':root:lang(en)', [`--mv-font-family: "Morvane Quotes", ${fonts};`]),
  ].join('\n');
}

function schemeLines(scheme: MvColorScheme): string[] {
  return [
    ...lines('color', scheme),
    ...lines('gradient', gradients, (token: GradientToken) => gradientImage(token, scheme)),
  ];
}

function roleLines(): string[] {
  const reference = (group: string, token: string) => `var(${themeProperty(group, token)})`;
  return [
    ...lines('sem', semantic, (name) => reference('color', name)),
    ...lines('input', input, (role) => (role.startsWith('#') ? role : reference('sem', role))),
    ...lines('state', stateLayers, (layer) =>
      typeof layer === 'object' ? withOpacity(reference('color', layer[0]), layer[1]) : `${layer}`,
    ),
  ];
}

function fixedLines(): string[] {
  const {
    accent,
    accentGradient,
    coverGround,
    space,
    radius,
    motion,
    ease,
    shadow,
    shadowColor,
    text,
    scale,
  } = themeTokens;
  return [
    `--mv-accent: ${accent};`,
    `--mv-accent-gradient: ${accentGradient};`,
    `--mv-cover-ground: ${coverGround};`,
    ...lines('space', space, px),
    ...lines('radius', radius, px),
    ...lines('motion', motion, ms),
    ...lines('ease', ease, (points) => `cubic-bezier(${points.join(', ')})`),
    ...lines('shadow', shadow, (layers) =>
      layers
        .map(([y, blur, spread, opacity]) => {
          const lengths = [0, y, blur, spread].map(px).join(' ');
          return `${lengths} rgb(${shadowColor.join(' ')} / ${opacity})`;
        })
        .join(', '),
    ),
    `--mv-font-family: ${fonts};`,
    // The line height has no unit, so that it follows where a caller sets another size.
    ...lines('text', text, ([weight, size, line]) => {
      return `${weight} ${px(size)} / ${+(line / size).toFixed(4)} var(--mv-font-family)`;
    }),
    ...lines('scale', scale),
  ];
}

/** Without motion. An endless animation of no length stands still; how long a toast can be read is no motion. */
function stillLines(): string[] {
  const { fast, normal, slow, overlayEnter, overlayExit, loop } = themeTokens.motion;
  return [
    ...lines('motion', { fast, normal, slow, overlayEnter, overlayExit, loop }, () => ms(0)),
    ...lines('ease', themeTokens.ease, () => 'linear'),
  ];
}

/**
 * A picture, since the line runs between two points of the box, whatever its shape: a CSS gradient would need another
 * angle for each, and its `to bottom right` turns a wide button's colours by a quarter.
 */
function gradientImage({ colors, from, to }: GradientToken, scheme: MvColorScheme): string {
  const [x1, y1, x2, y2] = [...from, ...to].map((fraction) => `${+(fraction * 100).toFixed(2)}%`);
  const stops = colors(scheme).map((color, offset) => `<stop offset='${offset}' stop-color='${color}'/>`);
  const svg = [
    "<svg xmlns='http://www.w3.org/2000/svg'>",
    `<linearGradient id='g' gradientUnits='userSpaceOnUse' x1='${x1}' y1='${y1}' x2='${x2}' y2='${y2}'>`,
    ...stops,
    "</linearGradient><rect width='100%' height='100%' fill='url(#g)'/></svg>",
  ].join('');
  return `url("data:image/svg+xml,${svg.replace(/[<>#%]/g, encodeURIComponent)}")`;
}

function lines<T>(
  group: string,
  tokens: Readonly<Record<string, T>>,
  write: (value: T) => string = String,
): string[] {
  return Object.entries(tokens).map(([token, value]) => `${themeProperty(group, token)}: ${write(value)};`);
}

function rule(selector: string, body: readonly string[]): string {
  return `${selector} {\n${body.map((line) => `  ${line}\n`).join('')}}\n`;
}

const px = (length: number) => `${length}px`;
const ms = (time: number) => `${time}ms`;

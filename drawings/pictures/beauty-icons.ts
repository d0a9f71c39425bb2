/** What the camera can do to a face: one face in every icon, and what changes stands out of it. */
import type { Drawing } from '../drawing';
import { circle, line, oval, placed, shape } from '../svg';

const BLACK = '#000';
/**
 * Kept as a bare path because it is stroked twice, at 1.5 for the plain face and at 1.8 for the
 * narrow one. It spans x 5 to 19, and the half that black fills repeats its right side, so the two
 * have to change together.
 */
const FACE =
  'M5 9.500C5 4.500 8 2.500 12 2.500S19 4.500 19 9.500C19 15.500 15.500 21.500 12 21.500S5 15.500 5 9.500Z';

const icon = (shapes: string): Drawing => ({ width: 24, height: 24, shapes });
const pen = (path: string, width = 1.5) => line(path, BLACK, width);
const dot = (x: number, y: number, radius = 1) => circle(x, y, radius, BLACK);
const faint = (shapes: string) => `<g opacity=".4">${shapes}</g>`;

const face = pen(FACE);
const eyes = dot(9.2, 10.5) + dot(14.8, 10.5);
const smile = pen('M9.500 15.500Q12 17.500 14.500 15.500');
/**
 * The points reach 4 units from the centre times the size, so 0.8 gives a spark 6.4 wide.
 */
const spark = (x: number, y: number, size: number) =>
  placed(x, y, size, shape('M0-4C.4-1 1-.4 4 0 1 .4 .4 1 0 4-.4 1-1 .4-4 0-1-.4-.4-1 0-4Z', BLACK));

/** Two arrow heads that press something together, this far from the middle. */
const pressed = (away: number, y: number) =>
  pen(
    `M${12 - away - 2.2} ${y - 2}L${12 - away} ${y} ${12 - away - 2.2} ${y + 2}M${12 + away + 2.2} ${y - 2}L${12 + away} ${y} ${12 + away + 2.2} ${y + 2}`,
  );
const upAndDown = (x: number, top: number, foot: number) =>
  pen(
    `M${x} ${top}V${foot}M${x - 1.8} ${top + 1.8}L${x} ${top} ${x + 1.8} ${top + 1.8}M${x - 1.8} ${foot - 1.8}L${x} ${foot} ${x + 1.8} ${foot - 1.8}`,
  );
/**
 * It spans x 7.5 to 16.5; nose_position moves it 3 to the left, to 4.5 to 13.5, which makes room
 * for the arrow at 19.5.
 */
const NOSE =
  'M10 4C10.500 9 7.500 13 7.500 15.500S9.500 18.500 12 18.500 16.500 18 16.500 15.500 13.500 9 14 4';

const rosy = icon(face + eyes + oval(8.2, 14, 3.6, 2.6, BLACK) + oval(15.8, 14, 3.6, 2.6, BLACK));
/**
 * The squeeze is in width alone, so it is a group of its own, with the face moved so that it
 * shrinks around x 12. Its sides go from 5 and 19 to 7.24 and 16.76, inside the arrow tips at 4.4
 * and 19.6. The strokes of the sides are squeezed too, from 1.8 to about 1.2, hence the wider pen.
 */
const narrow = icon(
  placed(12, 12, 1, `<g transform="scale(.68 1)">${placed(-12, -12, 1, pen(FACE, 1.8))}</g>`) +
    pressed(7.6, 11),
);

/**
 * The names rosy and blush share one drawing, and so do thin_face and slim_face; changing a shared
 * constant changes both of its names.
 */
const icons: Record<string, Drawing> = {
  whiten: icon(face + eyes + smile + spark(19.5, 4.5, 0.85)),
  black: icon(face + shape('M12 2.500C16 2.500 19 4.500 19 9.500 19 15.500 15.500 21.500 12 21.500Z', BLACK)),
  smooth: icon(face + spark(9.5, 9, 0.8) + spark(14, 14, 1)),
  rosy,
  blush: rosy,
  basic_face: icon(face + eyes + smile),
  nature_face: icon(face + pen('M8 10.500Q9.200 9 10.400 10.500M13.600 10.500Q14.800 9 16 10.500') + smile),
  goddess_face: icon(
    pen('M6.500 11C6.500 16 9 19 12 19S17.500 16 17.500 11') +
      pen(
        'M4 21C2.500 15 3 2.500 12 2.500S21.500 15 20 21M6.500 11C9.500 10.500 11.500 9 12 7 12.500 9 14.500 10.500 17.500 11',
      ) +
      dot(9.8, 13, 0.9) +
      dot(14.2, 13, 0.9),
  ),
  male_face: icon(
    pen('M6 9.500C6 16 9 20.500 12 20.500S18 16 18 9.500') +
      shape(
        'M5.200 11C3.500 5 7.500 2 12.500 2.500 17 2 20.500 5 18.800 11 18 8.500 16.500 7.500 15 7.200 11.500 8.500 8 7.500 7 7.800 6 8.500 5.600 9.500 5.200 11Z',
        BLACK,
      ) +
      dot(9.5, 12) +
      dot(14.5, 12) +
      pen('M10.200 16.200H13.800'),
  ),
  thin_face: narrow,
  slim_face: narrow,
  chin: icon(
    faint(face + eyes) +
      pen('M8 17.800C9.200 20.200 10.500 21.500 12 21.500S14.800 20.200 16 17.800', 2.2) +
      upAndDown(21.5, 13, 21.5),
  ),
  forehead: icon(
    faint(face + eyes) +
      pen('M5.400 7.800C7.500 8 10 7 12 5.200 14 7 16.500 8 18.600 7.800', 2) +
      pen('M5.400 7.800C6 4.200 8.500 2.500 12 2.500S18 4.200 18.600 7.800'),
  ),
  thin_nose: icon(pen(NOSE) + pressed(7.4, 10)),
  nose_position: icon(placed(-3, 0, 1, pen(NOSE)) + upAndDown(19.5, 5, 18)),
  mouth_size: icon(
    pen(
      'M2.500 12C5.500 8.500 8.500 6.500 10 6.500 11 6.500 11.500 7.200 12 7.200S13 6.500 14 6.500C15.500 6.500 18.500 8.500 21.500 12 18.500 16 15.500 18 12 18S5.500 16 2.500 12Z',
    ) + pen('M2.500 12C6 12 8.500 11.200 12 12 15.500 11.200 18 12 21.500 12'),
  ),
};

/**
 * The names above are only part of a path: whiten becomes
 * assets/icon/live/beauty_param_whiten.svg.
 */
export const pictures: Record<string, Drawing> = Object.fromEntries(
  Object.entries(icons).map(([name, drawing]) => [`assets/icon/live/beauty_param_${name}.svg`, drawing]),
);

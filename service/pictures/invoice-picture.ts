/*
 * Draws an invoice form with printed labels and fills it from the lines packed into the seed. The
 * random source is ignored, so the content depends on the seed alone.
 */
import { box, line, svg } from '../../drawings/svg';
import { picture } from './picture';
import { textOfSeed, words } from './written';

const [width, height] = [720, 460];
const ink = '#7a4a2b';

/** An electronic invoice. The seed holds its lines: number, date, header, goods, amount, shop. */
export const invoicePicture = picture('invoice', {
  electronic: (_, seed) => {
    // Lines are matched by position: a missing one leaves its field blank, and a line break inside
    // the goods would push the rest into the amount.
    const [number = '', date = '', header = '', goods = '', amount = '', shop = ''] =
      textOfSeed(seed).split('\n');
    // Label and value share the baseline y, so they line up despite their different sizes.
    const row = (y: number, name: string, value: string) =>
      words(name, { x: 64, y, size: 18, colour: ink }) +
      words(value, { x: 190, y, size: 20, colour: '#222' });
    return svg(
      width,
      height,
      box(0, 0, width, height, '#fffdf6'),
      line(`M40 96H680V400H40ZM40 160H680M40 300H680`, ink, 1.5),
      words('电子普通发票', { x: 360, y: 56, size: 30, colour: ink, anchor: 'middle', weight: 600 }),
      line('M250 70H470M250 75H470', ink, 1.5),
      words(`发票号码 ${number}`, { x: 680, y: 40, size: 13, colour: ink, anchor: 'end' }),
      words(`开票日期 ${date}`, { x: 680, y: 62, size: 13, colour: ink, anchor: 'end' }),
      row(136, '购买方', header),
      row(206, '商品明细', goods),
      row(260, '价税合计', `¥${amount}`),
      row(350, '销售方', shop),
      line('M530 342a66 42 0 1 0 132 0a66 42 0 1 0-132 0', '#d9364a', 3, 0.75),
      words('发票专用章', { x: 596, y: 348, size: 16, colour: '#d9364a', anchor: 'middle' }),
    );
  },
});

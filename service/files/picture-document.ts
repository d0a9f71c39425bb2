/*
 * Turns a drawing into a PDF without a PDF library: the painted bitmap becomes a JPEG, and that is
 * wrapped in five objects for catalogue, page list, page, page content and image. The objects
 * refer to each other by number, such as `5 0 R` for the image, so their order in the list given
 * to `pdfOf` is fixed.
 */
import sharp from 'sharp';
import { paint } from './painted-pictures';

/** The address under which a drawn picture is to be had as a document. */
export const documentOf = (picture: string) =>
  picture.replace('/pictures/', '/documents/').replace(/\.webp$/, '.pdf');

/** A PDF of one page that is filled by a drawing. */
export async function pictureDocument(drawing: string): Promise<Buffer> {
  const { data, info } = await sharp(await paint(drawing, 0))
    .jpeg({ quality: 88 })
    .toBuffer({ resolveWithObject: true });
  // With width 0 `paint` doubles drawings wider than 240, so one 400 wide arrives with 800 pixels
  // and fills a page of 400 points.
  const [width, height] = [info.width / 2, info.height / 2];
  const look = `q ${width} 0 0 ${height} 0 0 cm /Picture Do Q`;
  const jpeg = `/Type /XObject /Subtype /Image /Width ${info.width} /Height ${info.height} /ColorSpace /DeviceRGB /BitsPerComponent 8 /Filter /DCTDecode`;
  const page = `/Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Resources << /XObject << /Picture 5 0 R >> >>`;
  return pdfOf([
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< ${page} /Contents 4 0 R >>`,
    stream('', Buffer.from(look)),
    stream(jpeg, data),
  ]);
}

/**
 * `/Length` counts the bytes alone, without the line break before `endstream`.
 */
function stream(about: string, bytes: Buffer): Buffer {
  return Buffer.concat([
    Buffer.from(`<< ${about} /Length ${bytes.length} >>\nstream\n`),
    bytes,
    Buffer.from('\nendstream'),
  ]);
}

/** Numbers the objects, the catalogue first, and writes down where each begins. */
function pdfOf(objects: readonly (string | Buffer)[]): Buffer {
  const parts = [Buffer.from('%PDF-1.4\n')];
  const places: number[] = [];
  const length = () => parts.reduce((sum, part) => sum + part.length, 0);
  for (const [at, object] of objects.entries()) {
    // Taken before the object is added, so it is the byte where the object begins: 9 for the
    // first, right after the header line.
    places.push(length());
    parts.push(Buffer.from(`${at + 1} 0 obj\n`), Buffer.from(object), Buffer.from('\nendobj\n'));
  }
  const start = length();
  const rows = places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('');
  // One more than the objects, because the table starts with the free entry 0.
  const size = objects.length + 1;
  const foot = `xref\n0 ${size}\n0000000000 65535 f \n${rows}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`;
  return Buffer.concat([...parts, Buffer.from(foot)]);
}

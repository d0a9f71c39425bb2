/*
 * Feeds small lists through readPictureList, then checks the export lines that catalogueText
 * writes and the complaints that findPictureProblems makes. Files and shapes are passed in as
 * plain values, so no test here touches the disk.
 */
import { expect, it } from 'vitest';
import { catalogueText, findPictureProblems, readPictureList } from './picture-catalogues';

/**
 * The order counts: the first review_empty takes the short name, and the second gets its folder in
 * front, generalReviewEmpty.
 */
const LIST = `# A remark.

[Bitmaps]
assets/images/ic_hot@2x.png

[Icons]
assets/icon/home.svg = house-fill
assets/images/empty/review_empty.svg
assets/images/general/review_empty.svg
`;

it('names each member by its file and takes it from the file or from the shape that stands for it', () => {
  const list = readPictureList(LIST);
  expect(catalogueText(list.get('Bitmaps') ?? [])).toContain(
    "export { default as icHot } from '../../../../../assets/images/ic_hot@2x.png';",
  );
  const icons = catalogueText(list.get('Icons') ?? []).split('\n');
  // Drops the remarks at the head of the catalogue and the empty string after the last line break.
  expect(icons.filter((line) => line.startsWith('export'))).toEqual([
    "export { default as home } from '@phosphor-icons/core/fill/house-fill.svg';",
    "export { default as reviewEmpty } from '../../../../../assets/images/empty/review_empty.svg';",
    "export { default as generalReviewEmpty } from '../../../../../assets/images/general/review_empty.svg';",
  ]);
});

it.each([
  ['a listed file that is missing', 'assets/a.svg', [], 'assets/a.svg is missing'],
  [
    'a file that nobody listed',
    'assets/a.svg',
    ['assets/a.svg', 'assets/b.svg'],
    'assets/b.svg is not listed',
  ],
  ['a shape that no icon has', 'assets/a.svg = blob', [], 'assets/a.svg names the shape blob'],
  [
    'a file beside the shape that stands for it',
    'assets/a.svg = house',
    ['assets/a.svg'],
    'assets/a.svg is there',
  ],
])('tells of %s', (_, line, files, problem) => {
  const pictures = readPictureList(`[Icons]\n${line}`).get('Icons') ?? [];
  const problems = findPictureProblems(pictures, files, (shape) => shape === 'house');
  // Exactly one problem may come out, so a row also fails when its fault is reported twice.
  expect(problems).toEqual([expect.stringContaining(problem)]);
});

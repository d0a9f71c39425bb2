/*
 * Makes up a paper name for each person found in people when the map is built, with the women's
 * given names standing in where sex is null.
 */
import { worldPart } from '../world';
import { people } from './people';

/**
 * Spread into single characters, each of them one surname.
 */
const surnames = [...'林陈周沈许宋江夏温白苏程叶顾梁'];
const givenNames = {
  woman: ['思雨', '若溪', '晚晴', '佳宁', '雨桐', '静怡', '知夏', '书瑶', '梓涵', '明月'],
  man: ['远舟', '青野', '嘉树', '望川', '志诚', '向阳', '一舟', '景行', '文博', '知行'],
};

/** What people are called in their papers, by id. */
export const realNames = worldPart(
  'realNames',
  ({ world, random }) =>
    new Map(
      [...world.get(people).values()].map(({ id, sex }) => [
        id,
        random.pick(surnames) + random.pick(givenNames[sex ?? 'woman']),
      ]),
    ),
);

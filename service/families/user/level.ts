/*
 * Answers which level a person or an anchor has reached, and lists the ladders of levels. A total
 * of growth, 0 for who has none on record, is looked up on a ladder by growthRecord, and
 * levelRecord turns the level found into what the app reads. The lists need no caller and come
 * straight from the ladders.
 */
import { type Family, get } from '../../endpoint';
import { levelPicture } from '../../pictures/level-picture';
import { anchorAuths } from '../../world/people/anchor-auths';
import { anchorLadder, growth, type Level, levelAt, nextOf, userLadder } from '../../world/people/levels';

/**
 * Takes the ladder first and the level second, so that the inner function can be handed to map.
 * nextNeedGrowth is the total at which the next level starts, not what is still lacking, and 0
 * when nextOf finds no higher level.
 */
const levelRecord = (all: readonly Level[], kind: 'user' | 'anchor') => (level: Level) => ({
  level: level.level,
  levelName: level.name,
  levelIcon: levelPicture.path(`${kind}-icon`, level.level),
  levelBadge: levelPicture.path(`${kind}-badge`, level.level),
  levelBg: levelPicture.path('background', level.level),
  needGrowth: level.from,
  nextNeedGrowth: nextOf(all, level)?.from ?? 0,
});
const anchorRecord = levelRecord(anchorLadder, 'anchor');

/**
 * currentGrowth counts from the start of the level reached: with a total of 350 in a level that
 * starts at 300, it is 50.
 */
function growthRecord(all: readonly Level[], totalGrowth: number) {
  const level = levelAt(all, totalGrowth);
  return {
    level,
    fields: { currentLevel: level.level, currentGrowth: totalGrowth - level.from, totalGrowth },
  };
}

export const level: Family = {
  endpoints: [
    get('/p/score/scoreLevel/info', 'user', ({ world, user }) => {
      const { level, fields } = growthRecord(userLadder, world.get(growth).users.get(user.id) ?? 0);
      return { ...fields, userLevelDetailDto: levelRecord(userLadder, 'user')(level) };
    }),
    /** Nothing for who isn't an anchor. */
    get('/p/live/anchor/level/info', 'user', ({ world, user }) => {
      if (!world.get(anchorAuths).admits(user.id)) return null;
      const { level, fields } = growthRecord(anchorLadder, world.get(growth).anchors.get(user.id) ?? 0);
      return { ...fields, currentLevelId: level.level, anchorLevelRes: anchorRecord(level) };
    }),
    get('/p/score/scoreLevel/list', 'anybody', () =>
      userLadder.map((level) => ({
        id: level.level,
        level: level.level,
        levelName: level.name,
        needGrowth: level.from,
        img: levelPicture.path('user-badge', level.level),
      })),
    ),
    get('/p/live/anchor/level/list', 'anybody', () => anchorLadder.map(anchorRecord)),
    get('/p/live/anchor/level/shortList', 'anybody', () =>
      anchorLadder.filter(({ level }) => level === 1 || level % 5 === 0).map(anchorRecord),
    ),
  ],
};

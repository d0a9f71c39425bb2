/*
 * Starts one service for all the rows and checks the shape of the answers that the level endpoints
 * give. The first person in the world is the caller, except for the anchor's own level, which is
 * asked for as the anchor of the first room. The service is stopped when the rows are done.
 */
import { afterAll, beforeAll, expect } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { type Rows, some, testRows, text } from '../../test-rows';
import { rooms } from '../../world/live/rooms';
import { people } from '../../world/people/people';

let service: RunningService;
let app: TestApp;
let anchorId = '';
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  const [me = ''] = service.world.get(people).keys();
  app = testApp(service, me);
  anchorId = [...service.world.get(rooms).values()][0]?.anchorId ?? '';
});
afterAll(() => service.stop());

/**
 * The calls are wrapped in functions because app and anchorId get their values in beforeAll, after
 * this table is built.
 */
const rows: Rows = {
  'level.getScoreLevelInfo': [
    () => app.level.getScoreLevelInfo(),
    { currentLevel: expect.any(Number), userLevelDetailDto: { levelName: text } },
  ],
  'level.getAnchorLevelInfo': [
    () => testApp(service, anchorId).level.getAnchorLevelInfo(),
    { totalGrowth: expect.any(Number), anchorLevelRes: { levelIcon: text } },
  ],
  'level.getScoreLevelList': [() => app.level.getScoreLevelList(), some({ level: 60, img: text })],
  'level.getAnchorLevelList': [() => app.level.getAnchorLevelList(), some({ level: 30, nextNeedGrowth: 0 })],
  'level.getAnchorLevelShortList': [() => app.level.getAnchorLevelShortList(), some({ level: 5 })],
};

testRows(rows, () => app);

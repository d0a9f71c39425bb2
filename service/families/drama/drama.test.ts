/*
 * Walks through the drama and teen-video endpoints as a signed-in person and compares the answers
 * with expected shapes. Each step needs an id from the one before: a category leads to a drama,
 * the drama to an episode, the episode to its play source, and lessons go the same way from search
 * to source. The ids travel in said, so the rows depend on their order.
 */
import { afterAll, beforeAll, expect } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { bigId, type Rows, some, testRows, text } from '../../test-rows';
import { people } from '../../world/people/people';

let service: RunningService;
let app: TestApp;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  // The first person of the world will do, but it has to be somebody: a guest would get no source
  // for a locked episode.
  const [me = ''] = service.world.get(people).keys();
  app = testApp(service, me);
});
afterAll(() => service.stop());

/** What one row answered, for those that come after it. */
const said: Record<string, unknown> = {};

const rows: Rows = {
  'drama.getCategories': [
    async () => {
      const categories = await app.drama.getCategories();
      said.category = categories[0]?.categoryId;
      return categories;
    },
    some({ categoryId: bigId, categoryName: text }),
  ],
  'drama.search': [
    async () => {
      const page = await app.drama.search({ size: 7, categoryId: said.category as string });
      // Found within the category of the row above, so that category must hold at least one drama.
      said.drama = page.records[0]?.videoId;
      return page;
    },
    { records: some({ videoId: bigId, coverUrl: text, episode: expect.any(Number) }) },
  ],
  'drama.getDetail': [
    () => app.drama.getDetail({ videoId: said.drama as string }),
    {
      videoId: bigId,
      categoryIds: expect.arrayContaining([expect.stringMatching(/^\d{19}$/)]),
      content: text,
    },
  ],
  'drama.getEpisodes': [
    async () => {
      const episodes = await app.drama.getEpisodes({ videoId: said.drama as string });
      // The first episode is also the one expected to have number 1 and to be watchable, which the
      // play source below needs for its file and signature.
      said.episode = episodes[0]?.videoFileId;
      return episodes;
    },
    some({ videoFileId: bigId, episode: 1, isWatch: true }),
  ],
  'drama.getPlaySource': [
    () => app.drama.getPlaySource({ videoFileId: said.episode as string }),
    { fileId: bigId, psign: text, encryptType: 'simple_aes', appId: expect.any(Number) },
  ],
  'teenVideo.search': [
    async () => {
      const page = await app.teenVideo.search({ current: 1, size: 20 });
      said.lesson = page.records[0]?.videoId;
      return page;
    },
    { records: some({ videoId: bigId, videoName: text }) },
  ],
  'teenVideo.getDetail': [
    () => app.teenVideo.getDetail({ videoId: said.lesson as string }),
    { content: text },
  ],
  'teenVideo.getPlaySource': [
    () => app.teenVideo.getPlaySource({ videoId: said.lesson as string }),
    { fileId: bigId, psign: text },
  ],
};

// Handed over as a function, since app is still unset while this line runs.
testRows(rows, () => app);

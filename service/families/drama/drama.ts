/*
 * Serves the catalogue of dramas and teen lessons, and what a player needs to show them. The lists
 * and details are open to anybody, guests included; what may differ by caller is whether an
 * episode can be watched. Only the play sources carry a file id and its signature, both made by
 * source, with which the video host is then asked for the film. Dramas, lessons, comments and the
 * host are read from the world, and nothing here changes them.
 */
import type { Addresses } from '../../addresses';
import { BusinessError } from '../../business-error';
import { type Family, get } from '../../endpoint';
import { pageOf } from '../../page-of';
import { comments } from '../../world/community/comments';
import { type Drama, dramaCategories, dramas, type Episode, lessons } from '../../world/films/dramas';
import { videoHost } from '../../world/films/video-host';
import type { Person } from '../../world/people/people';
import type { World } from '../../world/world';

/**
 * Shared by the search and the detail, so a field added here shows up in both. A drama without
 * episodes has an episode count of 0 and no firstEpisodeId.
 */
const dramaCard = (drama: Drama) => ({
  videoId: drama.id,
  videoName: drama.name,
  coverUrl: drama.cover,
  episode: drama.episodes.length,
  serializeStatus: drama.isComplete ? 1 : 0,
  heatNum: drama.heat,
  firstEpisodeId: drama.episodes[0]?.id,
  lockType: 0,
});

/**
 * A lock keeps out guests alone: whoever is signed in may watch a locked episode.
 */
const canWatch = (user: Person | null, { isLocked }: Episode) => !isLocked || user !== null;

function dramaWith(world: World, id: string): Drama {
  const drama = world.get(dramas).get(id);
  if (!drama) throw new BusinessError('404', '短剧不存在或已下架');
  return drama;
}

/** What the player needs; nothing of it for an episode that the caller may not watch. */
const source = (world: World, fileId: string) => ({
  appId: world.get(videoHost).appId,
  fileId,
  psign: world.get(videoHost).sign(fileId),
  encryptType: 'simple_aes',
});

function subtitlesOf(world: World, { api }: Addresses, fileId: string) {
  // Signs the same file as the film itself. The signature travels in the address, so that the
  // subtitles can be fetched with nothing but this URL.
  const { appId, psign } = source(world, fileId);
  const url = `${api}/vod/${appId}/${fileId}/subtitles.srt?psign=${psign}`;
  return { url, name: '中文', languageCode: 'zh', mimeType: 'text/x-subrip', isDefault: true };
}

export const drama: Family = {
  digits: ['videoId', 'videoFileId', 'categoryId', 'firstEpisodeId'],
  endpoints: [
    get('/p/video/category/list', 'anybody', ({ world }) =>
      world.get(dramaCategories).map(({ id, name }, sortOrder) => ({
        categoryId: id,
        categoryName: name,
        sortOrder,
      })),
    ),
    get('/p/video/search', 'anybody', ({ world, query }) => {
      // Without a category, or with an empty one, the filter lets every drama through.
      const category = query.string('categoryId');
      const found = [...world.get(dramas).values()].filter(
        ({ categoryIds }) => !category || categoryIds.includes(category),
      );
      return pageOf(found, query, dramaCard);
    }),
    get('/p/video/detail/:videoId', 'anybody', ({ world, path }) => {
      const drama = dramaWith(world, path.videoId);
      // Comments hang on the episodes, not on the drama, so its number is the sum over them,
      // replies included: episodes with 3 comments and 2 replies, and with 1 and 0, make 6.
      const said = drama.episodes.map(({ id }) => world.get(comments).countsOf({ type: 'VIDEO', id }));
      return {
        ...dramaCard(drama),
        categoryIds: drama.categoryIds.join(),
        content: drama.synopsis,
        commentNum: said.reduce((sum, counts) => sum + counts.comments + counts.replies, 0),
        rating: drama.rating,
      };
    }),
    get('/p/video/episode/:videoId', 'anybody', ({ world, user, path }) =>
      dramaWith(world, path.videoId).episodes.map((episode) => ({
        videoFileId: episode.id,
        videoId: episode.dramaId,
        episode: episode.number,
        duration: world.get(videoHost).filmOf(episode.fileId).duration,
        lockType: episode.isLocked ? 1 : 0,
        isWatch: canWatch(user, episode),
      })),
    ),
    get('/p/video/playSource/:videoFileId', 'anybody', ({ world, user, path, addresses }) => {
      // The path names the episode without its drama, so the dramas are searched one after another
      // until one holds it.
      for (const drama of world.get(dramas).values()) {
        const episode = drama.episodes.find(({ id }) => id === path.videoFileId);
        if (!episode) continue;
        // When this is false, the spreads below add nothing: the answer still describes the
        // episode, but has no file id, signature or subtitles in it. Anything else that lets a
        // player reach the film belongs behind the same condition.
        const isWatch = canWatch(user, episode);
        return {
          videoFileId: episode.id,
          videoId: drama.id,
          title: `${drama.name} 第${episode.number}集`,
          coverUrl: drama.cover,
          episode: episode.number,
          lockType: episode.isLocked ? 1 : 0,
          isWatch,
          ...(isWatch && source(world, episode.fileId)),
          ...(isWatch && { subtitles: [subtitlesOf(world, addresses, episode.fileId)] }),
        };
      }
      // Reached when no drama holds the id; a locked episode does not end here but gets its answer
      // above.
      throw new BusinessError('404', '剧集不存在或已下架');
    }),

    get('/p/teen-video/search', 'anybody', ({ world, query }) =>
      pageOf(world.get(lessons), query, ({ id, name, cover }) => ({
        videoId: id,
        videoName: name,
        coverUrl: cover,
      })),
    ),
    get('/p/teen-video/detail/:videoId', 'anybody', ({ world, path }) => {
      // Lessons are a plain list, not keyed by id like the dramas, hence the search.
      const lesson = world.get(lessons).find(({ id }) => id === path.videoId);
      if (!lesson) throw new BusinessError('404', '视频不存在或已下架');
      return { videoId: lesson.id, videoName: lesson.name, content: lesson.content, coverUrl: lesson.cover };
    }),
    get('/p/teen-video/playSource/:videoId', 'anybody', ({ world, path }) => {
      const lesson = world.get(lessons).find(({ id }) => id === path.videoId);
      if (!lesson) throw new BusinessError('404', '视频不存在或已下架');
      // Lessons know no lock, so the source goes to guests too, without asking canWatch.
      return { title: lesson.name, coverUrl: lesson.cover, ...source(world, lesson.fileId) };
    }),
  ],
};

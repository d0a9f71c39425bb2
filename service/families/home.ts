/*
 * Answers what the app asks for its start: the pictures of a place, the types of live rooms and
 * the rooms now shown. The handlers only read, and build their answers anew for every call. Rooms
 * are filtered and sorted before they are paged, so the order by heat runs on from one page to the
 * next.
 */
import { type Family, get } from '../endpoint';
import { pageOf } from '../page-of';
import { banners } from '../world/banners';
import { broadcasts } from '../world/live/broadcasts';
import { liveTypes, rooms } from '../world/live/rooms';
import { devices } from '../world/people/devices';
import { people } from '../world/people/people';

/** How the app asks for the pictures of a place. */
const placeCodes = { home: 0, splash: 3 } as const;

/** The home page: its banners and the splash's picture, its live rooms, the hottest first, and the types to choose from. */
export const home: Family = {
  digits: ['anchorUserId'],
  endpoints: [
    get('/indexImgs', 'anybody', ({ world, query, device }) => {
      // A switch of the single device: if set, its value replaces the splash's picture, while
      // banners of the home page keep their own.
      const advertisement = world.get(devices).of(device).switches.get('splash.advertisement');
      // `seq` is counted after the filter, so the pictures of each place start at 0.
      return world
        .get(banners)
        .filter(({ place }) => placeCodes[place] === query.intValue('imgType'))
        .map(({ place, picture, title, leadsTo, link, extra }, at) => ({
          imgUrl: place === 'splash' ? (advertisement ?? picture) : picture,
          seq: at,
          uploadTime: new Date(world.birth).toISOString(),
          type: -1,
          imgType: placeCodes[place],
          relation: link?.split('/').at(-1),
          link,
          title,
          businessType: leadsTo ?? 'NONE',
          openMode: 0,
          extra: extra && JSON.stringify(extra),
          extraVersion: 1,
        }));
    }),
    get('/p/live/liveRoom/liveTypes', 'anybody', () =>
      liveTypes.map(({ code, label }) => ({ dictCode: String(code), dictLabel: label })),
    ),
    get('/p/live/liveRoom/homePage', 'anybody', ({ world, query }) => {
      // Without a category all types are listed. The test is for null, so that a category of 0
      // would still filter.
      const category = query.intOrNull('category');
      const everybody = world.get(people);
      const living = [...world.get(rooms).values()]
        .filter(({ id }) => world.get(broadcasts).isShown(id))
        .filter((room) => category === null || room.category === category)
        .sort((a, b) => b.heat - a.heat);
      return pageOf(living, query, (room) => {
        // A room whose anchor isn't found stays in the list, just without name and picture.
        const anchor = everybody.get(room.anchorId);
        return {
          roomId: room.id,
          anchorUserId: room.anchorId,
          roomName: room.title,
          coverImg: room.cover,
          anchorNickName: anchor?.nickName,
          anchorAvatar: anchor?.avatar,
          liveStatus: 1,
          category: room.category,
          notice: room.notice,
          heat: room.heat,
          updateTime: new Date(room.startedAt).toISOString(),
        };
      });
    }),
  ],
};

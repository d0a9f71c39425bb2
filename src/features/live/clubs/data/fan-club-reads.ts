/** What a room shows of its host's fan club. A club that can't be read is none: nobody is told. */
import { type FanClubApi, fanClubApiProvider } from '@/core/network/api/fan-club/fan-club-api';
import type { FanClubHomeDto, FanClubLiveRoomPanelDto } from '@/core/network/api/fan-club/fan-club-dto';
import { provideAsyncFamily, type Ref } from '@/core/state/provider';
import { LiveCalls } from '../../room/data/live-calls';

/** The club as the signed-in user sees it, with where they stand in it. */
export const fanClubHomeProvider = provideAsyncFamily<string, FanClubHomeDto | null>(
  'fanClubHomeProvider',
  (ref, anchorId) => read(ref, '获取真爱团主页', (api) => api.getHome({ anchorId })),
);

/** The anchor's own club while they are live. */
export const fanClubLiveRoomPanelProvider = provideAsyncFamily<string, FanClubLiveRoomPanelDto | null>(
  'fanClubLiveRoomPanelProvider',
  (ref, anchorId) => read(ref, '获取真爱团直播面板', (api) => api.getLiveRoomPanel({ anchorId })),
);

const read = <T>(ref: Ref, name: string, ask: (api: FanClubApi) => Promise<T>): Promise<T> =>
  new LiveCalls(ref).make({ name, quiet: 'always' }, () => ask(ref.handle(fanClubApiProvider)));

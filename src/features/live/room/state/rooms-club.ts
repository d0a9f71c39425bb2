import { provide } from '@/core/state/provider';
import { roomProvider } from './room';
import { roomLoginProvider } from './room-login';

/** The host's fan club as its members' tags show it. */
export interface RoomsClub {
  /** Empty while nobody has said it. */
  readonly name: string;
  readonly color: string | null;
}

/** The room's description says it to viewers. Anchors read none of their own room: they know it from being let in. */
export const roomsClubProvider = provide<RoomsClub>(
  'roomsClub',
  (ref) => {
    const info = ref.watch(roomProvider, (room) => room.info);
    const login = ref.watch(roomLoginProvider);
    return {
      name: info?.clubName?.trim() || login?.clubName?.trim() || '',
      color: info?.themeColor?.trim() || login?.themeColor?.trim() || null,
    };
  },
  { keep: 'visit' },
);

import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import type { ImRoomMessageExtra } from '@/shared/im/live-room/im-room-message-extra';

/** The badge of a fan club's member beside their name. It always has a name and a level above 0. */
export interface LiveChatFanClubTagInfo {
  readonly clubName: string;
  readonly clubLevel: number;
  /** The club's colour. */
  readonly themeColor: string | null;
}

interface Sent {
  readonly clubName?: string | null;
  readonly clubLevel?: number | null;
  readonly themeColor?: string | null;
}

export const LiveChatFanClubTagInfo = {
  /** Null for somebody without a club. */
  of({ clubName, clubLevel, themeColor }: Sent): LiveChatFanClubTagInfo | null {
    const name = clubName?.trim();
    if (!name || !clubLevel || clubLevel < 1) return null;
    return { clubName: name, clubLevel, themeColor: themeColor?.trim() || null };
  },

  fromRegisterOrLogin: (login: Pick<ImLoginDto, 'clubName' | 'clubLevel' | 'themeColor'>) =>
    LiveChatFanClubTagInfo.of(login),

  fromImRoomMessageExtra: ({ fanClubName, fanClubLevel, themeColor }: ImRoomMessageExtra) =>
    LiveChatFanClubTagInfo.of({ clubName: fanClubName, clubLevel: fanClubLevel, themeColor }),

  mergeInto(extra: ImRoomMessageExtra, { clubName, clubLevel, themeColor }: LiveChatFanClubTagInfo) {
    return { ...extra, fanClubName: clubName, fanClubLevel: clubLevel, themeColor };
  },
};

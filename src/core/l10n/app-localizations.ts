import { pick } from './pick';

/** The texts that say what somebody did. All others are picked where they are shown. */
export const AppLocalizations = {
  live_user_shared_live_room: (userName: string) => userName + pick('分享了直播间', ' shared the live room'),
  live_user_followed_anchor: (userName: string) => userName + pick('关注了主播', ' followed the host'),
};

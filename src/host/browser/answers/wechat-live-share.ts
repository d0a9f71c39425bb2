/*
 * Answers the sharing of a web page with WeChat as the switch `sharing.wechat` says, at once and
 * without waiting for the user.
 */
import { pick } from '@/core/l10n/pick';
import { wechatLiveShareChannel } from '../../channels/wechat-live-share';
import { HostReportedError } from '../../host-errors';
import { openOtherApp } from '../other-app';
import { answering } from '../stand-in';

/** WeChat comes up with the card, unless the workbench has one of the errors reported. */
export const standIn = answering(wechatLiveShareChannel, (device) => ({
  shareWebpage({ title, description, thumbnailUrl, shareUrl, target }) {
    const answer = device.switches.get<string>('sharing.wechat', 'dispatched');
    // This still counts as `dispatched`; only `completionSource` differs, with `timeout` here and
    // `host_paused` when WeChat has come up.
    if (answer === 'not_opened') return { status: 'dispatched', completionSource: 'timeout' };
    // The text of the switch is itself the error code, `not_installed` for example.
    if (answer !== 'dispatched') throw new HostReportedError(answer);
    // Which button is pressed on the card has no bearing on the answer.
    void openOtherApp(device, {
      name:
        target === 'friend'
          ? pick('微信：发送给朋友', 'WeChat: send to a friend')
          : pick('微信：朋友圈', 'WeChat: Moments'),
      picture: thumbnailUrl,
      lines: [title, description, shareUrl],
      choices: { send: pick('发送', 'Send'), back: pick('返回 Morvane', 'Back to Morvane') },
    });
    return { status: 'dispatched', completionSource: 'host_paused' };
  },
}));

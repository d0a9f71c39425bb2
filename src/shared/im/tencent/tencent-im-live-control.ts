/*
 * Sends a handover signal as a custom message to the user's own id, in two SDK calls: one creates
 * the message, the other sends it by the id that came back. Any refusal on the way throws, so a
 * normal return means that the SDK answered the sending with code 0.
 */
import { imSdkChannel } from '@/host/channels/im-sdk';
import {
  HANDOVER_MESSAGE,
  ImLiveControlHandoverPayload,
} from '../live-room/im-live-control-handover-payload';
import type { ImLiveControlHandoverSignal } from '../live-room/im-live-control-handover-signal';
import type { SdkCalls } from './sdk-calls';

export const TencentImLiveControl = {
  /** To the user's own other devices. A sign-out between the two steps stops it. */
  async send(
    sdk: SdkCalls,
    userId: string,
    canSend: () => boolean,
    signal: ImLiveControlHandoverSignal,
  ): Promise<void> {
    const check = () => {
      if (!canSend()) throw new Error('直播控制信令登录已失效');
    };
    check();
    const custom = {
      data: ImLiveControlHandoverPayload.encode(signal),
      description: HANDOVER_MESSAGE,
      extension: null,
    };
    const created = await sdk.invoke(imSdkChannel, 'createCustomMessage', custom);
    const id = created.data?.id;
    if (created.code !== 0 || !id) throw new Error(`直播控制信令创建失败 code=${created.code}`);
    // The account may have changed during the wait for the id; without this second look the old
    // user's signal would go out in the new one's session.
    check();
    const sent = await sdk.invoke(imSdkChannel, 'sendMessage', { id, receiver: userId, groupId: '' });
    if (sent.code !== 0) throw new Error(`直播控制信令发送失败 code=${sent.code}`);
  },
};

import { Log } from '@/core/log/log';
import type { ImSdkMessage } from '@/host/channels/im-sdk';
import { payloadOf } from './message-door';

/** A message as the SDK has told it, for who looks for one in the log. */
export function logRawMessage(message: ImSdkMessage): void {
  const { elementType, groupId, userId, sender, nickName, isSelf, id, description } = message;
  const fields = {
    type: elementType === 2 ? 'MSG_CUSTOM' : `elemType=${elementType}`,
    conversationType: groupId ? 'CONV_GROUP' : 'CONV_C2C',
    to: groupId || userId,
    from: sender,
    nickName,
    isSelf,
    msgID: id,
    desc: description ?? '',
  };
  const line = Object.entries(fields).map(([name, value]) => `${name}=${value}`);
  Log.i(`[TencentImService] [腾讯群消息原始事件] ${line.join(' ')}`);
  Log.dChunks('[TencentImService] [腾讯群消息原始事件] payload.data ', payloadOf(message));
}

import { Log } from '@/core/log/log';
import type { ImSdkMessage } from '@/host/channels/im-sdk';
import { ImC2cPeerId } from '../chat/im-c2c-peer-id';
import { ImChannelType } from '../im-channel-type';
import type { ImRawMessage } from '../im-message';
import { ImLiveControlHandoverPayload } from '../live-room/im-live-control-handover-payload';
import { ImLiveRoomEnvelopeParser } from '../live-room/im-live-room-envelope-parser';
import {
  ContentType,
  type ImRoomTextWithMetaContent,
  resolveContentType,
  tryDecodeGift,
  tryDecodeTextWithMeta,
} from '../live-room/im-room-content';
import { TencentImCommand } from './tencent-im-command';

/** Taken back by its sender. */
const REVOKED = 6;
const TEXT = 1;

/**
 * The one door for what comes from the messaging cloud, live or from history. Here, and nowhere else, it is decided who
 * speaks for the service: by the sender that the cloud names. What only the service may say, and somebody else has said,
 * doesn't come in.
 */
export class MessageDoor {
  constructor(private readonly isServiceAccount: (uid: string) => boolean) {}

  admit(message: ImSdkMessage): ImRawMessage | null {
    const read = this.read(message);
    if (read.isFromService || !isForServiceOnly(read)) return read;
    Log.w(`[TencentImService] 忽略冒充服务端的消息 from=${read.fromUid} channelId=${read.channelId}`);
    return null;
  }

  /** Of a page of history, what isn't about handovers. */
  admitAll(messages: readonly ImSdkMessage[]): readonly ImRawMessage[] {
    return messages.filter((message) => !isControlMessage(message)).flatMap((one) => this.admit(one) ?? []);
  }

  /** For what needs no admission: this device's own messages, and handovers, which know their sender. */
  read(message: ImSdkMessage): ImRawMessage {
    const fromUid = message.sender.trim();
    const isFromService = this.isServiceAccount(fromUid);
    const groupId = message.groupId?.trim() ?? '';
    const payload = payloadOf(message);
    const contentType = groupId ? resolveContentType(payload) : ContentType.plain;
    const seq = sequenceOf(message);
    const id = message.id.trim();
    return {
      messageId: id,
      clientMsgNo: id,
      messageSeq: seq,
      orderSeq: seq,
      clientSeq: seq,
      timestamp: message.timestamp,
      fromUid,
      isFromService,
      channelId: groupId || ImC2cPeerId.toBusinessPersonalChannelId(message.userId ?? fromUid),
      channelType: groupId ? ImChannelType.group : ImChannelType.personal,
      contentType,
      payload,
      isDeleted: message.status === REVOKED,
      searchableWord: message.text?.trim() ?? '',
      decodedContent: contentOf(payload, contentType, isFromService ? null : fromUid),
      fromName: message.nickName,
      fromAvatar: message.faceUrl,
    };
  }
}

export function payloadOf({ elementType, text, data }: ImSdkMessage): string {
  return (elementType === TEXT ? text : (data ?? text))?.trim() ?? '';
}

export const isControlMessage = (message: ImSdkMessage): boolean =>
  ImLiveControlHandoverPayload.isReserved(payloadOf(message), message.description);

/** The time stands in for a missing number. */
export const sequenceOf = ({ sequence, timestamp }: ImSdkMessage): number => {
  const number = Number(sequence);
  return Number.isSafeInteger(number) && number > 0 ? number : timestamp;
};

/** Commands, news of a live room, and gifts. */
function isForServiceOnly({ payload, fromUid, contentType }: ImRawMessage): boolean {
  return (
    contentType === ContentType.gift ||
    TencentImCommand.tryParse(payload, fromUid) !== null ||
    ImLiveRoomEnvelopeParser.looksLikeLiveRoomEnvelope(payload)
  );
}

function contentOf(payload: string, contentType: number, viewer: string | null) {
  if (contentType === ContentType.gift) return tryDecodeGift(payload);
  const text = contentType === ContentType.textWithMeta ? tryDecodeTextWithMeta(payload) : null;
  return text && viewer !== null ? inOwnName(text, viewer) : text;
}

/** A viewer is neither of the staff nor somebody else, whatever their text says. */
function inOwnName(text: ImRoomTextWithMetaContent, viewer: string): ImRoomTextWithMetaContent {
  if (!text.extra) return text;
  const { profileId } = text.extra;
  const isOwn = profileId !== null && ImC2cPeerId.samePersonalPeer(profileId, viewer);
  return { ...text, extra: { ...text.extra, senderRole: null, profileId: isOwn ? profileId : null } };
}

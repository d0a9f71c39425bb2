import type { JsonObject } from '@/core/json/json-object';
import { provide } from '@/core/state/provider';
import { hostBridgeProvider } from '@/host/host-bridge';
import type { ImListeners } from './im-listeners';
import type { ImRawMessage } from './im-message';
import type { ImUiConversation } from './im-ui-conversation';
import type { ImLiveControlHandoverSignal } from './live-room/im-live-control-handover-signal';
import type { ImRoomMessageExtra } from './live-room/im-room-message-extra';
import { isServiceAccountProvider } from './service-accounts';
import { TencentImService } from './tencent/tencent-im-service';

export interface ImLogin {
  readonly userId: string;
  readonly userSig: string;
  readonly nickName?: string | null;
  readonly avatarUrl?: string | null;
}

export interface ImRoomText {
  /** The room's group. */
  readonly channelId: string;
  readonly liveRecordId: string;
  readonly text: string;
  readonly viewerMeta: ImRoomMessageExtra | null;
}

export interface ImHistoryRequest {
  readonly channelId: string;
  readonly channelType: number;
  /** For the page before the message with this `orderSeq`; 0 for the newest page. */
  readonly startOrderSeq: number;
  /** The newest page of a conversation of two may come twice: first what the device has, then what the cloud has. */
  readonly onMessages: (messages: readonly ImRawMessage[]) => void;
  readonly onSync?: () => void;
}

/**
 * The one way to the messaging cloud, for everything that talks: live rooms, chats, the service's own signals.
 *
 * Who listens gives a key. A second listener under the same key takes the first one's place; the others hear in the order
 * in which their keys came. Listeners stay through a sign-out until their owner removes them.
 */
export interface ImService extends Pick<ImListeners, keyof ImListeners> {
  /** Ends when the SDK is ready, or when it is known that it isn't yet: without an id the first sign-in brings it. */
  ensureInitialized(sdkAppId?: number | null): Promise<void>;
  /** For the session coordinator alone. Answers whether that user is signed in. */
  login(user: ImLogin): Promise<boolean>;
  /** For the session coordinator alone. */
  logout(): Promise<void>;
  /** For 3 seconds from the start of a sign-in, in which a lost connection means nothing. */
  readonly isInLoginTransition: boolean;
  readonly isLiveControlHandoverReady: boolean;

  /** Ends when the cloud has the message; fails when it refuses it. */
  sendTextPayload(channelId: string, channelType: number, payload: string): Promise<void>;
  sendLiveRoomTextWithViewerMeta(text: ImRoomText): Promise<void>;
  /** Answers whether the user is in the room's group afterwards. Until they leave, each new session brings them there. */
  joinLiveTransportChannel(groupId: string): Promise<boolean>;
  leaveLiveTransportChannel(groupId: string): Promise<void>;
  /** To the user's other devices. `isStillValid` is asked again before each step. */
  sendLiveControlHandoverSignal(
    signal: ImLiveControlHandoverSignal,
    isStillValid: () => boolean,
  ): Promise<void>;

  getConversation(channelId: string, channelType: number): Promise<ImUiConversation | null>;
  /** Those of two, none while nobody is signed in. Fails when they can't be read. */
  getAllConversations(): Promise<readonly ImUiConversation[]>;
  /** With 0 everything in it has been read; another count does nothing. */
  updateConversationRedDot(channelId: string, channelType: number, count: number): Promise<void>;
  deleteConversation(channelId: string, channelType: number): Promise<boolean>;
  /** 20 messages a page. Fails when a conversation's page can't be read; a room's is then empty. */
  getOrSyncHistoryMessages(request: ImHistoryRequest): Promise<void>;
  /** For this user only; the other side keeps what was said. */
  clearChannelMessages(channelId: string, channelType: number): Promise<void>;
  /** For this user only. */
  deleteMessageByClientMsgNo(clientMsgNo: string): Promise<void>;

  /** This cloud has nothing for the rest. It is accepted, and nothing ever comes of it. */
  addOnDeleteMsgListener(key: string, hear: (message: ImRawMessage) => void): void;
  addOnChannelMemberRefreshListener(key: string, hear: () => void): void;
  addLiveRoomStopSignalListener(key: string, hear: () => void): void;
  registerConversationSyncHandler(handler: unknown): void;
  registerChannelMessageSyncHandler(handler: unknown): void;
  getChannelInfo(channelId: string, channelType: number): Promise<null>;
  updateMessageLocalExtra(clientMsgNo: string, extra: JsonObject): Promise<void>;
}

export const imServiceProvider = provide<ImService>(
  'imServiceProvider',
  (ref) => new TencentImService(ref.handle(hostBridgeProvider), ref.handle(isServiceAccountProvider)),
  { keep: 'app' },
);

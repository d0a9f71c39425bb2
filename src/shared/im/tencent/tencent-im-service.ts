/*
 * Joins the parts that talk to the messaging SDK into one service: the session, one-to-one chats,
 * room groups and the listeners to whom everything is told. Calls go out through one SDK wrapper
 * with a time limit; host events come back in and pass through the session's state before any
 * listener hears of them. Because answers can arrive after the account has changed, work that
 * waits takes a watch on the session, or notes its user, and looks again before it tells or sends
 * anything. The set of wanted rooms outlives a session that the service ended, but not a sign-out.
 */
import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import type { EventName, EventOf } from '@/host/channel';
import { type ImSdkMessage, imSdkChannel, imSdkCodes } from '@/host/channels/im-sdk';
import type { HostBridge } from '@/host/host-bridge';
import { ImC2cPeerId } from '../chat/im-c2c-peer-id';
import { ImChannelType, isOneToOne } from '../im-channel-type';
import type { ImConnectionStatus } from '../im-connection-status';
import { ImListeners } from '../im-listeners';
import type { ImRawMessage } from '../im-message';
import type { ImHistoryRequest, ImLogin, ImRoomText, ImService } from '../im-service';
import type { ImUiConversation } from '../im-ui-conversation';
import { ImLiveControlHandoverPayload } from '../live-room/im-live-control-handover-payload';
import type { ImLiveControlHandoverSignal } from '../live-room/im-live-control-handover-signal';
import { encodeTextWithViewerMeta } from '../live-room/im-room-content';
import { JoinedGroupLog } from './joined-group-log';
import { logRawMessage } from './log-raw-message';
import { isControlMessage, MessageDoor } from './message-door';
import { type SdkCalls, sdkCalls } from './sdk-calls';
import { TencentImAvChatRoom } from './tencent-im-av-chat-room';
import { TencentImC2c } from './tencent-im-c2c';
import { TencentImCommand } from './tencent-im-command';
import { TencentImLiveControl } from './tencent-im-live-control';
import { TencentImLogin } from './tencent-im-login';
import { TencentImStart } from './tencent-im-start';

/** The messaging cloud through its SDK in the host. */
export class TencentImService extends ImListeners implements ImService {
  private readonly sdk: SdkCalls;
  private readonly door: MessageDoor;
  private readonly c2c: TencentImC2c;
  private readonly rooms: TencentImAvChatRoom;
  private readonly start: TencentImStart;
  private readonly session: TencentImLogin;
  private readonly joinedLog = new JoinedGroupLog();
  /** Of the rooms in which the user wants to be. */
  private readonly groups = new Set<string>();

  /**
   * Both host events and each 'connected' ask for the list through this one door.
   */
  private readonly refreshConversations = freshReadings(() => this.readConversations());

  constructor(
    private readonly bridge: HostBridge,
    isServiceAccount: (uid: string) => boolean,
  ) {
    super();
    this.door = new MessageDoor(isServiceAccount);
    this.sdk = sdkCalls(bridge);
    this.c2c = new TencentImC2c(this.sdk, this.door);
    this.rooms = new TencentImAvChatRoom(this.sdk);
    // The callback uses the session, which is set one line further down, so it must not run while
    // the start is being built.
    this.start = new TencentImStart(this.sdk, () => this.listenToSdk());
    this.session = new TencentImLogin(this.sdk, this.start, (...status) => this.tellConnection(...status));
  }

  // — Getting ready, in and out

  ensureInitialized(sdkAppId: number | null = null): Promise<void> {
    return this.start.ensure(sdkAppId);
  }

  private listenToSdk(): void {
    const hear = <E extends EventName<typeof imSdkChannel>>(
      event: E,
      tell: (told: EventOf<typeof imSdkChannel, E>) => void,
    ) => this.bridge.listen(imSdkChannel, event, tell);
    // A sign-in tells of its own connection: only what becomes of it afterwards is news.
    const tellWhileIn = (status: ImConnectionStatus, code?: number) => {
      // Noted even while nobody is in: a sign-in that reuses a session reads it to tell
      // 'connecting' or 'connected'. 'failed' counts as no line, too.
      this.session.isLineUp = status === 'connected';
      if (this.session.userId !== null) this.tellConnection(status, code);
    };
    hear('connecting', () => tellWhileIn('connecting'));
    hear('connected', () => tellWhileIn('connected'));
    hear('connectFailed', ({ code, error }) => {
      Log.w(`[TencentImService] onConnectFailed code=${code} error=${error}`);
      tellWhileIn('failed', code);
    });
    hear('kickedOffline', () => {
      Log.w('[TencentImService] onKickedOffline');
      // Answers false once the user has signed out, so a late event tells no status to whoever
      // sees the signed-out app.
      if (this.session.end('kicked')) this.tellConnection('kickedOffline');
    });
    hear('userSigExpired', () => {
      Log.w('[TencentImService] onUserSigExpired');
      if (this.session.end('userSigExpired')) this.tellConnection('failed', imSdkCodes.signatureExpired);
    });
    hear('newMessage', (message) => this.receive(message));
    hear('newConversation', () => void this.refreshConversations());
    hear('conversationChanged', () => void this.refreshConversations());
  }

  private tellConnection(status: ImConnectionStatus, code: number | null = null): void {
    this.connection.tell(status, code);
    // Messages may have come in while the line was down, so the list is read anew.
    if (status === 'connected') void this.refreshConversations();
  }

  async login(user: ImLogin): Promise<boolean> {
    const isIn = await this.session.login(user);
    // The caller gets its answer before the rooms are joined; joinAgain catches its own failures,
    // so nothing is left unhandled.
    if (isIn) void this.joinAgain();
    return isIn;
  }

  /** A new session is in no room's group, though the user may still be in the room. */
  private async joinAgain(): Promise<void> {
    try {
      // The set is read while it may change: a room left during an earlier join is skipped, and
      // enter takes care of the one that is being joined.
      for (const groupId of this.groups) await this.enter(groupId);
    } catch (error) {
      Log.e('[TencentImService] 重新登录后进群失败', error);
    }
  }

  async logout(): Promise<void> {
    this.c2c.forget();
    this.joinedLog.stop();
    // Nobody waits for it: the sign-out must not come late, and then hit the next user.
    for (const groupId of this.groups) void this.rooms.leave(groupId);
    // Emptied after the quits have been asked for and before anything is awaited. A join that is
    // still under way then finds its room gone and quits it once more.
    this.groups.clear();
    await this.session.logout();
  }

  get isInLoginTransition(): boolean {
    return this.session.isInTransition;
  }

  get isLiveControlHandoverReady(): boolean {
    return this.session.userId !== null;
  }

  // — What comes

  private receive(message: ImSdkMessage): void {
    const { userId } = this.session;
    // What was still on its way to the last account is nobody's.
    if (userId === null) return;
    // Control messages end here, readable or not: they reach the handover listeners or nobody, and
    // don't show up as chat.
    if (isControlMessage(message)) {
      const signal = ImLiveControlHandoverPayload.tryParse(this.door.read(message), userId);
      if (signal) this.handovers.tell(signal);
      return;
    }
    const admitted = this.door.admit(message);
    if (!admitted) return;
    if (Log.isOn) logRawMessage(message);
    // The payload is read as a command only if the sender is a service account. The same text from
    // anyone else goes on as an ordinary message.
    const command = admitted.isFromService && TencentImCommand.tryParse(admitted.payload, admitted.fromUid);
    if (command) {
      Log.i(`[TencentImService] 分发命令 cmd=${command.cmd} fromUid=${command.fromUid ?? '-'}`);
      return this.commands.tell(command);
    }
    this.joinedLog.hear(admitted);
    this.dispatch(admitted);
  }

  /** `isOwn`: this device has just sent it. */
  private dispatch(message: ImRawMessage, isOwn = false): void {
    // Listeners are told in a fixed order, and the refresh listeners hear only of what this device
    // sent itself.
    this.inserted.tell(message);
    if (isOwn) this.refreshed.tell(message);
    this.news.tell([message]);
    this.messages.tell(message);
  }

  private async readConversations(): Promise<void> {
    // Without a listener or a session the list isn't fetched at all.
    if (this.conversations.isEmpty || this.session.userId === null) return;
    // Taken before the wait and asked after it, so that a list read for one account isn't told
    // once another is in. A failed read is logged, and the listeners simply hear nothing new.
    const isStillIn = this.session.watchSession();
    try {
      const found = await this.getAllConversations();
      if (isStillIn()) this.conversations.tell(found);
    } catch (error) {
      Log.e('[TencentImService] 会话列表刷新拉取失败', error);
    }
  }

  // — Sending, rooms

  async sendTextPayload(channelId: string, channelType: number, payload: string): Promise<void> {
    // What is sent to a room isn't dispatched from here, unlike a one-to-one message below.
    if (channelType === ImChannelType.group) return this.rooms.sendCustomData(payload, channelId);
    if (!isOneToOne(channelType)) throw new Error('腾讯 IM 运输层尚未实现消息发送');
    const isStillIn = this.session.watchSession();
    // The watch is asked between creating and sending. With nobody signed in it answers false from
    // the start, so the empty user id standing in here doesn't get as far as a sent message.
    const sent = await this.c2c.sendPayload(payload, channelId, this.session.userId ?? '', isStillIn);
    // The session can also end during the sending itself: the message is out by then, but the next
    // account's listeners must not hear it.
    if (!isStillIn()) return;
    this.dispatch(sent, true);
    void this.refreshConversations();
  }

  sendLiveRoomTextWithViewerMeta({ channelId, liveRecordId, text, viewerMeta }: ImRoomText): Promise<void> {
    return this.rooms.sendCustomData(encodeTextWithViewerMeta(liveRecordId, text, viewerMeta), channelId);
  }

  async joinLiveTransportChannel(channelId: string): Promise<boolean> {
    const groupId = channelId.trim();
    if (!groupId) return false;
    // Has to come before entering, which quits any room that isn't in the set. A join that fails
    // leaves the room in it, so the next sign-in tries again.
    this.groups.add(groupId);
    if (!(await this.enter(groupId))) return false;
    this.joinedLog.begin(groupId);
    return true;
  }

  private async enter(groupId: string): Promise<boolean> {
    try {
      // Being let in isn't enough: a room left during the wait answers false. The finally block
      // quits it in that case, and also when the join has rejected.
      return (await this.rooms.join(groupId)) && this.groups.has(groupId);
    } finally {
      // Whoever has left meanwhile has perhaps only now come in.
      if (!this.groups.has(groupId)) void this.rooms.leave(groupId);
    }
  }

  async leaveLiveTransportChannel(channelId: string): Promise<void> {
    const groupId = channelId.trim();
    if (!groupId) return;
    // The log stops only if the room was a wanted one; the quit below is sent either way.
    if (this.groups.delete(groupId)) this.joinedLog.stop();
    await this.rooms.leave(groupId);
  }

  async sendLiveControlHandoverSignal(
    signal: ImLiveControlHandoverSignal,
    isStillValid: () => boolean,
  ): Promise<void> {
    const { userId } = this.session;
    const isStillIn = this.session.watchSession();
    // Joins the session's watch with the caller's own condition. It is asked here once and again
    // before each of the two SDK steps.
    const canSend = () => isStillIn() && isStillValid();
    if (userId === null || !canSend()) throw new Error('直播控制信令 IM 未就绪');
    try {
      await TencentImLiveControl.send(this.sdk, userId, canSend, signal);
    } catch (error) {
      Log.e('[TencentImService] 控制信令发送失败', (error as Error).name);
      throw error;
    }
  }

  // — Conversations and what was said

  async getConversation(channelId: string, channelType: number): Promise<ImUiConversation | null> {
    if (!isOneToOne(channelType) || this.session.userId === null) return null;
    return this.c2c.fetchC2cConversationByPeer(channelId);
  }

  async getAllConversations(): Promise<readonly ImUiConversation[]> {
    const { userId } = this.session;
    // Without a session the answer is an empty list, while a read that fails rejects; callers can
    // tell the two apart only by that.
    return userId === null ? [] : this.c2c.fetchC2cConversations(userId);
  }

  async updateConversationRedDot(channelId: string, channelType: number, count: number): Promise<void> {
    const userId = peerOf(channelId, channelType);
    // Only clearing the dot is passed on: a count of 0 marks the chat as read, a count of 3
    // returns without a call.
    if (!userId || count !== 0) return;
    try {
      await this.sdk.invoke(imSdkChannel, 'markC2cMessageAsRead', { userId });
    } catch (error) {
      Log.e('[TencentImService] markC2CMessageAsRead 失败', error);
    }
  }

  async deleteConversation(channelId: string, channelType: number): Promise<boolean> {
    const peer = peerOf(channelId, channelType);
    if (!peer) return false;
    try {
      const conversationId = `c2c_${peer}`;
      // A refused code and a rejected call both come out as false, whereas clearing the messages
      // throws on either.
      return (await this.sdk.invoke(imSdkChannel, 'deleteConversation', { conversationId })).code === 0;
    } catch (error) {
      Log.e('[TencentImService] deleteConversation 失败', error);
      return false;
    }
  }

  async clearChannelMessages(channelId: string, channelType: number): Promise<void> {
    const userId = peerOf(channelId, channelType);
    if (!userId) return;
    const { code, desc } = await this.sdk.invoke(imSdkChannel, 'clearC2cHistory', { userId });
    if (code !== 0) throw new Error(`清空聊天记录失败 code=${code} desc=${desc}`);
  }

  async deleteMessageByClientMsgNo(clientMsgNo: string): Promise<void> {
    const id = clientMsgNo.trim();
    if (!id) return;
    // The client's message number is handed over as the SDK's message id.
    const { code, desc } = await this.sdk.invoke(imSdkChannel, 'deleteMessages', { ids: [id] });
    if (code !== 0) throw new Error(`删除消息失败 code=${code} desc=${desc}`);
  }

  /**
   * Can call onMessages twice for the newest page: with startOrderSeq 0 first what the device has
   * kept, then the cloud's page. With 7 there is just the cloud's. A cloud read that fails rejects
   * instead of telling an empty page.
   */
  async getOrSyncHistoryMessages(request: ImHistoryRequest): Promise<void> {
    const { channelId, channelType, startOrderSeq, onMessages, onSync } = request;
    onSync?.();
    const { userId } = this.session;
    // Another account's screen must not hear of this one, nor take what it doesn't hear for the end.
    const tell = (messages: readonly ImRawMessage[]) => {
      // Compares users, not epochs: the same user signing in again during the read still gets the
      // page.
      if (userId !== this.session.userId) throw new Error('历史读取期间登录已失效');
      onMessages(messages);
    };
    if (!isOneToOne(channelType)) {
      const isRoom = channelType === ImChannelType.group;
      // Channels that are neither one-to-one nor a group are told an empty page at once.
      tell(isRoom ? await this.readGroupHistory(channelId) : []);
      return;
    }
    if (startOrderSeq <= 0) {
      // A failure here costs no more than the preview; the cloud is asked all the same.
      const kept = await this.c2c.fetchC2cLocalHistory(channelId).catch((error) => {
        Log.w('[TencentImService] 本地历史预览失败，继续拉 C2C', error);
        return [];
      });
      // An empty preview is held back, as the screen would take it for the end of the history
      // before the cloud has answered.
      if (kept.length > 0) tell(kept);
    }
    tell(await this.c2c.fetchC2cHistory(startOrderSeq, channelId));
  }

  private async readGroupHistory(groupId: string): Promise<readonly ImRawMessage[]> {
    try {
      return await this.c2c.fetchGroupHistory(groupId);
    } catch (error) {
      // A room goes on without its history, so a failure becomes an empty page here, unlike in
      // one-to-one chats.
      Log.e(`[TencentImService] 直播群历史拉取失败 groupId=${groupId}`, error);
      return [];
    } finally {
      this.joinedLog.endSoon();
    }
  }

  // — What this cloud has nothing for: it is accepted, and nothing comes of it

  addOnDeleteMsgListener(): void {
    skip('addOnDeleteMsgListener');
  }
  addOnChannelMemberRefreshListener(): void {
    skip('addOnChannelMemberRefreshListener');
  }
  addLiveRoomStopSignalListener(): void {
    skip('addLiveRoomStopSignalListener');
  }
  registerConversationSyncHandler(): void {
    skip('registerConversationSyncHandler');
  }
  registerChannelMessageSyncHandler(): void {
    skip('registerChannelMessageSyncHandler');
  }
  async getChannelInfo(): Promise<null> {
    skip('getChannelInfo');
    return null;
  }
  async updateMessageLocalExtra(): Promise<void> {
    skip('updateMessageLocalExtra');
  }
}

const skip = (operation: string) => Log.d(`[TencentImService] stub ${operation}（腾讯运输尚未实现）`);

/**
 * Empty for channels that aren't one-to-one, which the callers treat like an id without a peer:
 * they return before calling the SDK.
 */
const peerOf = (channelId: string, channelType: number): string =>
  isOneToOne(channelType) ? ImC2cPeerId.toTencentPeer(channelId) : '';

import { clock } from '@/core/async/clock';
import { SerialQueue } from '@/core/async/serial-queue';
import { SingleFlight } from '@/core/async/single-flight';
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { imPrivateApiProvider } from '@/core/network/api/im/im-private-api';
import type { Container } from '@/core/state/container';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { isMutePeriodExpiredLocally } from '@/shared/account/user-mute-detail';
import type { ChatTimeline } from '@/shared/chat/timeline/chat-timeline';
import { ChatSendStatus, hasFailed } from '@/shared/chat/timeline/timeline-message';
import { type LocalFile, localFile } from '@/shared/files/local-file';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { privateChatImServiceProvider } from '@/shared/im/chat/private-chat-im-service';
import { unsentMessagesProvider } from '../../data/unsent-messages';
import {
  type PrivateChatContent,
  type PrivateChatMessageEntity,
  PrivateChatSensitivePhraseGuard,
} from '../../domain/private-chat-message';
import type { PrivateChatState } from './private-chat-state';

/**
 * What has become of the wish to send something. `accepted`: it stands in the timeline, where it goes out or fails. With
 * any other outcome nothing was added.
 */
export type PrivateChatSendOutcome =
  'accepted' | 'rejected' | 'blockedBySystemMute' | 'blockedByDestroyedAccount';

/** Whatever is written meanwhile waits for it. */
const CHECK_MS = 3000;

interface OpenChat {
  readonly state: PrivateChatState;
  /** Asks the service how the two stand to each other now. Never fails. */
  refreshRelation(): Promise<void>;
  /** Answers whether there is a connection, if need be after a moment. */
  waitUntilConnected(): Promise<boolean>;
}

/**
 * The user's own messages of one chat, from the wish to send them until they have arrived. What is written down first
 * isn't lost when the chat is left, or the app ends, while it is still on its way.
 */
export class OutgoingMessages {
  private readonly unsent;
  /** So that what was written first also goes out first. */
  private readonly gate = new SerialQueue();
  /** By message. */
  private readonly deliveries = new SingleFlight();

  constructor(
    private readonly container: Container,
    private readonly chat: OpenChat,
    private readonly timeline: ChatTimeline<PrivateChatContent>,
  ) {
    this.unsent = container.handle(unsentMessagesProvider);
  }

  async sendText(text: string): Promise<PrivateChatSendOutcome> {
    const content = text.trim();
    return (content ? await this.refusal() : 'rejected') ?? this.begin({ type: 'text', content });
  }

  async sendImage(image: LocalFile): Promise<PrivateChatSendOutcome> {
    const refusal = await this.refusal();
    if (refusal) return refusal;
    const localImage = { path: await this.keepPicture(image), fileName: image.name };
    return this.begin({ type: 'image', content: '', localImage });
  }

  async retry(id: string): Promise<void> {
    const { channelId } = this.chat.state;
    const message = this.timeline.find(id);
    if (!channelId || !message || !hasFailed(message) || isForbidden(message)) return;
    // It failed when the connection broke, and is still on its way.
    if (this.deliveries.isRunning(id))
      return this.timeline.put([{ ...message, sendStatus: ChatSendStatus.sending }]);
    const again = { isOverQuota: false, sendStatus: ChatSendStatus.checking };
    this.change(channelId, id, again);
    await this.deliveries.run(id, async () => {
      if (await this.refusal()) this.keepFailed(channelId, id);
      else await this.deliver(channelId, { ...message, ...again });
    });
  }

  private async refusal(): Promise<PrivateChatSendOutcome | null> {
    if (!this.chat.state.channelId) return 'rejected';
    if (await this.isMuted()) return 'blockedBySystemMute';
    return this.chat.state.peerAccountDestroyed ? 'blockedByDestroyedAccount' : null;
  }

  /** The service bans for a time, and doesn't say when it is over. */
  private async isMuted(): Promise<boolean> {
    const profile = this.container.read(currentUserProfileProvider);
    if (!profile?.muted || !isMutePeriodExpiredLocally(profile)) return profile?.muted ?? false;
    await this.container.read(currentUserActionsProvider).refreshUser({ force: true });
    return this.container.read(currentUserProfileProvider)?.muted ?? false;
  }

  private begin(content: PrivateChatContent): PrivateChatSendOutcome {
    const { channelId } = this.chat.state;
    if (!channelId) return 'rejected';
    const message = this.timeline.add(content);
    this.unsent.add(channelId, message);
    void this.deliveries.run(message.id, () => this.deliver(channelId, message));
    return 'accepted';
  }

  private async deliver(channelId: string, message: PrivateChatMessageEntity): Promise<void> {
    const { id, sendStatus } = message;
    const isWelcome = this.isWelcome(message);
    const mayGoOut = this.gate.add(
      async () => (await isWelcome) && (await this.isWithinQuota(channelId, id)),
    );
    const isOut =
      (await mayGoOut) &&
      (sendStatus !== ChatSendStatus.checking || (await this.timeline.beginRetry(id))) &&
      (await this.transmit(channelId, message));
    if (isOut) this.unsent.remove(channelId, [id]);
    else this.keepFailed(channelId, id);
  }

  /** The user may send it again, here or when they come back. */
  private keepFailed(channelId: string, id: string): void {
    this.timeline.fail(id);
    const timestamp = this.timeline.find(id)?.timestamp;
    this.unsent.change(channelId, id, { sendStatus: ChatSendStatus.failed, ...(timestamp && { timestamp }) });
  }

  /** Where it is shown, if the chat is still open, and where it is kept. */
  private change(channelId: string, id: string, part: Partial<PrivateChatMessageEntity>): void {
    this.timeline.change(id, (message) => ({ ...message, ...part }));
    this.unsent.change(channelId, id, part);
  }

  private async isWelcome(message: PrivateChatMessageEntity): Promise<boolean> {
    if (isForbidden(message)) return false;
    const [isConnected] = await Promise.all([this.chat.waitUntilConnected(), this.chat.refreshRelation()]);
    return isConnected && !this.isBlocked;
  }

  /** Who isn't followed back may write only a little until there is an answer. The service counts. */
  private async isWithinQuota(channelId: string, id: string): Promise<boolean> {
    const { mutualFollowing, targetUserId } = this.chat.state;
    if (mutualFollowing) return true;
    try {
      const asking = this.container.read(imPrivateApiProvider).checkMessageSend({ targetUserId });
      const check = await withTimeOut(asking, CHECK_MS);
      if (check?.allowed !== false) return true;
      this.change(channelId, id, { isOverQuota: true });
      return false;
    } catch (error) {
      Log.w('[PrivateChatNotifier] 私聊发送额度检查失败，放行本次发送', error);
      return true;
    }
  }

  private async transmit(channelId: string, message: PrivateChatMessageEntity): Promise<boolean> {
    const chats = this.container.read(privateChatImServiceProvider);
    const { id, type } = message;
    // The user may have deleted it meanwhile, or somebody else may have signed in.
    const isWanted = () => this.unsent.find(channelId, id) !== undefined;
    const content = isWanted() && (message.content || (await this.upload(channelId, message)));
    if (!content || !isWanted()) return false;
    return this.timeline.transmit(id, () =>
      type === 'text' ? chats.sendText(channelId, content, id) : chats.sendImage(channelId, content, id),
    );
  }

  /** Answers the picture's address; null when it didn't get there. */
  private async upload(
    channelId: string,
    { id, localImage }: PrivateChatMessageEntity,
  ): Promise<string | null> {
    if (!localImage) return null;
    const { path, fileName } = localImage;
    try {
      const file = localFile(this.container, { name: fileName, mime: null, path });
      const content = await this.container.read(uploadServiceProvider).uploadFile(file, { isImFile: true });
      this.change(channelId, id, { content });
      return content;
    } catch (error) {
      Log.e('[PrivateChatNotifier] 私聊图片上传失败', error);
      return null;
    }
  }

  /** What the user has picked is only lent. A copy is there after a restart, too. */
  private async keepPicture(image: LocalFile): Promise<string> {
    const path = `private-chat/${clock.now()}-${image.name}`;
    try {
      await this.container.read(deviceFilesProvider).write(path, 0, await image.bytes());
      return path;
    } catch (error) {
      Log.w('[PrivateChatNotifier] 图片未能留存', error);
      return image.path;
    }
  }

  private get isBlocked(): boolean {
    return this.chat.state.blockedByMe || this.chat.state.blockedMe;
  }
}

const isForbidden = ({ type, content }: PrivateChatMessageEntity) =>
  type === 'text' && PrivateChatSensitivePhraseGuard.containsSensitivePhrase(content);

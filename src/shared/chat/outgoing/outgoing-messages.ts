import { clock } from '@/core/async/clock';
import { SerialQueue } from '@/core/async/serial-queue';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { type LocalFile, localFile } from '@/shared/files/local-file';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import type { ChatTimeline } from '../timeline/chat-timeline';
import { ChatSendStatus, hasFailed } from '../timeline/timeline-message';
import type { OutgoingChange, OutgoingContent, OutgoingMessage } from './outgoing-content';
import type { UnsentMessages } from './unsent-messages';

/**
 * What has become of the wish to send something. `accepted`: it stands in the timeline, where it goes out or fails. With
 * any other outcome nothing was added, and what the user has written is still theirs.
 */
export type SendOutcome<Refusal extends string = never> = 'accepted' | 'rejected' | Refusal;

export interface OutgoingMessagesSettings<C extends OutgoingContent, Refusal extends string> {
  readonly timeline: ChatTimeline<C>;
  readonly unsent: UnsentMessages<C>;
  /** The conversation's name. It is waited for while the chat is being opened; null when it can't be had. */
  readonly channel: () => Promise<string | null>;
  /** Why the user may write nothing at all now. */
  readonly refusal?: () => Promise<Refusal | null>;
  /** Whether a message can go out now. All those that are written meanwhile are asked for at the same time … */
  readonly isWelcome: (message: OutgoingMessage<C>) => Promise<boolean>;
  /** … and this one after the other, in the order in which they were written. */
  readonly isAllowed?: (channelId: string, message: OutgoingMessage<C>) => Promise<boolean>;
  /** Hands it to the messaging cloud, with its id. */
  readonly send: (channelId: string, message: OutgoingMessage<C>) => Promise<void>;
  /** It has gone out. */
  readonly sent?: (channelId: string) => void;
  /** Where pictures are kept on this device until they have arrived. */
  readonly folder: string;
  /** For the log. */
  readonly name: string;
}

/**
 * The user's own messages of one chat, from the wish to send them until they have arrived. What is written down first
 * isn't lost when the chat is left, or the app ends, while it is still on its way.
 */
export class OutgoingMessages<C extends OutgoingContent, Refusal extends string = never> {
  /** So that what was written first also goes out first. */
  private readonly gate = new SerialQueue();

  constructor(
    private readonly container: Container,
    private readonly chat: OutgoingMessagesSettings<C, Refusal>,
  ) {}

  async send(content: C): Promise<SendOutcome<Refusal>> {
    if (!content.content.trim()) return 'rejected';
    return this.begin(async () => content);
  }

  /** `contentOf` says what a message with this picture says. */
  sendImage(image: LocalFile, contentOf: (picture: OutgoingContent) => C): Promise<SendOutcome<Refusal>> {
    return this.begin(async () => {
      const localImage = { path: await this.keepPicture(image), fileName: image.name };
      return contentOf({ type: 'image', content: '', localImage });
    });
  }

  /** `again`: what the message says otherwise, now that it is tried once more. */
  async retry(id: string, again: Partial<C> = {}): Promise<void> {
    const { timeline, unsent } = this.chat;
    const message = timeline.find(id);
    const channelId = await this.chat.channel();
    if (!channelId || !message || !hasFailed(message)) return;
    // It failed when the connection broke, and is still on its way.
    if (unsent.deliveries.isRunning(id))
      return timeline.put([{ ...message, sendStatus: ChatSendStatus.sending }]);
    const part = { ...again, sendStatus: ChatSendStatus.checking };
    this.change(channelId, id, part);
    await unsent.deliveries.run(id, async () => {
      if (await this.chat.refusal?.()) this.keepFailed(channelId, id);
      else await this.deliver(channelId, { ...message, ...part });
    });
  }

  /** Those that never left this device, and those that are still leaving it since the chat was last open. */
  showUnsent(channelId: string): void {
    const { timeline, unsent } = this.chat;
    const waiting = unsent.state.get(channelId) ?? [];
    timeline.put(waiting.filter(({ id }) => !timeline.find(id)));
    for (const message of waiting) if (hasFailed(message)) timeline.fail(message.id);
  }

  /** The device keeps none that the messaging cloud has. */
  dropArrived(channelId: string): void {
    const { timeline, unsent } = this.chat;
    const arrived = (unsent.state.get(channelId) ?? []).filter(({ id }) => timeline.find(id)?.cloudId);
    if (arrived.length > 0)
      unsent.remove(
        channelId,
        arrived.map(({ id }) => id),
      );
  }

  /** Where it is shown, if the chat is still open, and where it is kept. */
  change(channelId: string, id: string, part: OutgoingChange<C>): void {
    this.chat.timeline.change(id, (message) => ({ ...message, ...part }));
    this.chat.unsent.change(channelId, id, part);
  }

  private async begin(say: () => Promise<C>): Promise<SendOutcome<Refusal>> {
    const channelId = await this.chat.channel();
    if (!channelId) return 'rejected';
    const refusal = await this.chat.refusal?.();
    if (refusal) return refusal;
    const message = this.chat.timeline.add(await say());
    this.chat.unsent.add(channelId, message);
    void this.chat.unsent.deliveries.run(message.id, () => this.deliver(channelId, message));
    return 'accepted';
  }

  private async deliver(channelId: string, message: OutgoingMessage<C>): Promise<void> {
    const { unsent, isAllowed, sent } = this.chat;
    const isWelcome = this.chat.isWelcome(message);
    const mayGoOut = this.gate.add(
      async () => (await isWelcome) && ((await isAllowed?.(channelId, message)) ?? true),
    );
    if (!(await mayGoOut) || !(await this.goOut(channelId, message)))
      return this.keepFailed(channelId, message.id);
    unsent.remove(channelId, [message.id]);
    sent?.(channelId);
  }

  /** Answers whether it has got there, now or at an earlier try. */
  private async goOut(channelId: string, message: OutgoingMessage<C>): Promise<boolean> {
    const { timeline } = this.chat;
    const isFirstTry = message.sendStatus !== ChatSendStatus.checking;
    if (isFirstTry || (await timeline.beginRetry(message.id))) return this.transmit(channelId, message);
    return timeline.find(message.id)?.sendStatus === ChatSendStatus.sent;
  }

  /** The user may send it again, here or when they come back. */
  private keepFailed(channelId: string, id: string): void {
    const { timeline, unsent } = this.chat;
    timeline.fail(id);
    // When the chat has been left, it is kept behind what has gone out before it.
    const timestamp = timeline.find(id)?.timestamp ?? clock.now();
    unsent.change(channelId, id, { sendStatus: ChatSendStatus.failed, timestamp });
  }

  private async transmit(channelId: string, message: OutgoingMessage<C>): Promise<boolean> {
    const { id } = message;
    // The user may have deleted it meanwhile, or somebody else may have signed in.
    const isWanted = () => this.chat.unsent.find(channelId, id) !== undefined;
    const content = isWanted() && (message.content || (await this.upload(channelId, message)));
    if (!content || !isWanted()) return false;
    return this.chat.timeline.transmit(id, () => this.chat.send(channelId, { ...message, content }));
  }

  /** Answers the picture's address; null when it didn't get there. */
  private async upload(channelId: string, { id, localImage }: OutgoingMessage<C>): Promise<string | null> {
    if (!localImage) return null;
    const { path, fileName } = localImage;
    try {
      const file = localFile(this.container, { name: fileName, mime: null, path });
      const content = await this.container.read(uploadServiceProvider).uploadFile(file, {
        isImFile: true,
        onProgress: (uploadProgress) =>
          this.chat.timeline.change(id, (message) => ({ ...message, uploadProgress })),
      });
      this.change(channelId, id, { content });
      return content;
    } catch (error) {
      Log.e(`[${this.chat.name}] 图片上传失败`, error);
      return null;
    }
  }

  /** What the user has picked is only lent. A copy is there after a restart, too. */
  private async keepPicture(image: LocalFile): Promise<string> {
    const path = `${this.chat.folder}/${clock.now()}-${image.name}`;
    try {
      await this.container.read(deviceFilesProvider).write(path, 0, await image.bytes());
      return path;
    } catch (error) {
      Log.w(`[${this.chat.name}] 图片未能留存`, error);
      return image.path;
    }
  }
}

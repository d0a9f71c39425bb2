/*
 * Keeps who listens to what, with one `KeyedListeners` for each kind of news and a pair of methods
 * to add and remove a listener by key. The collections are protected, so telling the listeners is
 * left to a subclass. `ImService` takes over all public methods of this class, so a change to one
 * of them changes that interface too.
 */
import type { ImCommand } from './im-command';
import type { ImConnectionStatus } from './im-connection-status';
import type { ImMessage, ImRawMessage } from './im-message';
import type { ImUiConversation } from './im-ui-conversation';
import { KeyedListeners } from './keyed-listeners';
import type { ImLiveControlHandoverSignal } from './live-room/im-live-control-handover-signal';

/**
 * The tuple lists the arguments: `Hear<[ImMessage]>` is a function of one message.
 */
type Hear<Told extends readonly unknown[]> = (...told: Told) => void;

/** Everybody who listens to the messaging cloud, by what they listen to. */
export class ImListeners {
  /**
   * Each kind has its own collection, so one owner can use the same key for several kinds without
   * pushing itself out.
   */
  protected readonly connection = new KeyedListeners<[ImConnectionStatus, number | null]>();
  protected readonly messages = new KeyedListeners<[ImMessage]>();
  protected readonly commands = new KeyedListeners<[ImCommand]>();
  protected readonly inserted = new KeyedListeners<[ImRawMessage]>();
  /**
   * Told with a list of messages at once, unlike `messages`, which gets them one by one.
   */
  protected readonly news = new KeyedListeners<[readonly ImRawMessage[]]>();
  protected readonly refreshed = new KeyedListeners<[ImRawMessage]>();
  protected readonly conversations = new KeyedListeners<[readonly ImUiConversation[]]>();
  protected readonly handovers = new KeyedListeners<[ImLiveControlHandoverSignal]>();

  /** Told with the next change. An empty key is refused. */
  addConnectionStatusListener(key: string, hear: Hear<[ImConnectionStatus, number | null]>): void {
    // A blank key counts as empty, and it throws before anything is added.
    if (!key.trim()) throw new TypeError('addConnectionStatusListener：key 不能为空');
    this.connection.add(key, hear);
  }
  removeConnectionStatusListener(key: string): void {
    // Takes the key that was used to add, not the function, so an owner has to keep its key.
    this.connection.remove(key);
  }

  addMessageListener(key: string, hear: Hear<[ImMessage]>): void {
    this.messages.add(key, hear);
  }
  removeMessageListener(key: string): void {
    this.messages.remove(key);
  }

  addCommandListener(key: string, hear: Hear<[ImCommand]>): void {
    this.commands.add(key, hear);
  }
  removeCommandListener(key: string): void {
    this.commands.remove(key);
  }

  /** Hears each message before the others do, one's own to another person too. */
  addOnMsgInsertedListener(key: string, hear: Hear<[ImRawMessage]>): void {
    this.inserted.add(key, hear);
  }
  removeOnMsgInsertedListener(key: string): void {
    this.inserted.remove(key);
  }

  addOnNewMsgListener(key: string, hear: Hear<[readonly ImRawMessage[]]>): void {
    this.news.add(key, hear);
  }
  removeOnNewMsgListener(key: string): void {
    this.news.remove(key);
  }

  /** Hears only what this device has just sent to another person. */
  addOnRefreshMsgListener(key: string, hear: Hear<[ImRawMessage]>): void {
    this.refreshed.add(key, hear);
  }
  removeOnRefreshMsgListener(key: string): void {
    this.refreshed.remove(key);
  }

  /**
   * The listener is handed conversations, but may take the call as a mere hint, as the unread
   * count of customer service does when it reads its own conversation again.
   */
  addOnConversationListRefreshListener(key: string, hear: Hear<[readonly ImUiConversation[]]>): void {
    this.conversations.add(key, hear);
  }
  removeOnConversationListRefreshListener(key: string): void {
    this.conversations.remove(key);
  }

  addLiveControlHandoverListener(key: string, hear: Hear<[ImLiveControlHandoverSignal]>): void {
    this.handovers.add(key, hear);
  }
  removeLiveControlHandoverListener(key: string): void {
    this.handovers.remove(key);
  }
}

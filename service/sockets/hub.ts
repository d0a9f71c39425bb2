import type { WebSocket } from 'ws';
import { clock } from '@/core/async/clock';
import { encodeJson } from '@/core/json/json-codec';

/** So long a line's news is collected. */
const FRAME_MS = 50;

/** One open line to a page. */
export class Connection {
  /** The person who signed in on this line, by id; null until then. */
  user: string | null = null;
  private waiting: string[] = [];

  constructor(
    readonly socket: WebSocket,
    readonly device: string,
  ) {}

  send(message: unknown): void {
    this.flush();
    this.socket.send(encodeJson(message));
  }

  /**
   * For what comes in crowds: all of 50 ms goes out as one list. It is encoded already, so that what many lines hear is
   * written once.
   */
  sendSoon(encoded: string): void {
    if (this.waiting.length === 0) clock.after(FRAME_MS, () => this.flush());
    this.waiting.push(encoded);
  }

  private flush(): void {
    if (this.waiting.length === 0) return;
    this.socket.send(`[${this.waiting.join(',')}]`);
    this.waiting = [];
  }
}

/**
 * Who hears what: connections join channels (a room, a conversation, a device), and a message to a channel reaches all
 * that are in it then.
 */
export class Hub {
  private readonly channels = new Map<string, Set<Connection>>();

  join(channel: string, connection: Connection): void {
    const members = this.channels.get(channel) ?? new Set();
    this.channels.set(channel, members.add(connection));
  }

  leave(channel: string, connection: Connection): void {
    const members = this.channels.get(channel);
    members?.delete(connection);
    if (members?.size === 0) this.channels.delete(channel);
  }

  leaveAll(connection: Connection): void {
    for (const channel of this.channels.keys()) this.leave(channel, connection);
  }

  members(channel: string): readonly Connection[] {
    return [...(this.channels.get(channel) ?? [])];
  }

  /** Answers how many heard it. */
  publish(channel: string, message: unknown): number {
    const members = this.members(channel);
    for (const member of members) member.send(message);
    return members.length;
  }
}

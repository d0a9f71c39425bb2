import type { ImSdkMessage } from '@/host/channels/im-sdk';
import { rooms } from '../live/rooms';
import { worldPart } from '../world';

/** So much of a group's talk is kept. */
const KEPT = 20;

/** The messaging cloud's groups: one for each live room, and what somebody has made. */
export class CloudGroups {
  private readonly made = new Map<string, string>();
  private readonly talk = new Map<string, ImSdkMessage[]>();

  constructor(private readonly ownerOfRoom: (groupId: string) => string | null) {}

  /** By person; null when there is no such group. */
  ownerOf(groupId: string): string | null {
    return this.ownerOfRoom(groupId) ?? this.made.get(groupId) ?? null;
  }

  make(groupId: string, personId: string): void {
    this.made.set(groupId, personId);
  }

  /** The newest first. */
  talkOf(groupId: string): readonly ImSdkMessage[] {
    return this.talk.get(groupId) ?? [];
  }

  keep(groupId: string, message: ImSdkMessage): void {
    this.talk.set(groupId, [message, ...this.talkOf(groupId)].slice(0, KEPT));
  }
}

export const cloudGroups = worldPart(
  'cloudGroups',
  ({ world }) =>
    new CloudGroups(
      (groupId) =>
        [...world.get(rooms).values()].find(({ channelId }) => channelId === groupId)?.anchorId ?? null,
    ),
);

/*
 * Builds the list of what a host or helper may do to somebody, as plain data which the moderation
 * sheet draws and carries out. Each action brings its label, the words for success and for the
 * log, the request to send, and the step that brings the room's lists up to date once the request
 * has succeeded.
 */
import { pick } from '@/core/l10n/pick';
import type { LiveRepository } from '../../../room/data/live-repository';
import type { OnlineAudience } from '../../../room/state/online-audience';
import type { RoomKeepers } from '../../../room/state/room-keepers';

/** What the room knows of its people. */
interface Lists {
  readonly audience: OnlineAudience;
  readonly keepers: RoomKeepers;
}

/** One way to keep order in a room. */
export interface ModerationAction {
  /**
   * Also serves as the row's React key, so no two actions offered together may share a label.
   */
  readonly label: string;
  readonly done: string;
  /** For the log. */
  readonly failure: string;
  readonly run: (live: LiveRepository, about: { roomId: string; targetUserId: string }) => Promise<unknown>;
  /** What the room's lists have to know afterwards. */
  readonly after: (lists: Lists, userId: string) => void;
}

/**
 * Whoever was muted, removed or blocked may change the audience, so it is read afresh. Nobody
 * waits for that reading.
 */
const readAgain = ({ audience }: Lists) => void audience.load({ force: true, silent: true });

/** `isHost`: only the host chooses who keeps order. */
export function moderationActions(isHost: boolean, isSupervisor: boolean): readonly ModerationAction[] {
  // A helper gets three actions. A host gets four, the first of which is to appoint or to dismiss,
  // depending on what the person is now.
  return [
    ...(isHost ? [isSupervisor ? removeSupervisor() : addSupervisor()] : []),
    {
      label: pick('本场禁言', 'Mute this session'),
      done: pick('禁言成功', 'User muted'),
      failure: '禁言失败',
      run: (live, about) => live.muteSession(about),
      after: readAgain,
    },
    {
      label: pick('踢出直播间', 'Remove from room'),
      done: pick('踢出成功', 'User removed from room'),
      failure: '踢出直播间失败',
      run: (live, about) => live.kickFromSession(about),
      after: readAgain,
    },
    {
      label: pick('拉黑用户', 'Block user'),
      done: pick('已拉黑', 'User blocked'),
      failure: '拉黑用户失败',
      run: (live, about) => live.blacklistUser(about),
      after: readAgain,
    },
  ];
}

/**
 * A const declared below its user: this works because moderationActions is called only after the
 * module has finished loading.
 */
const addSupervisor = (): ModerationAction => ({
  label: pick('设为房管', 'Set as moderator'),
  done: pick('已设为房管', 'Moderator added'),
  failure: '设为房管失败',
  run: (live, about) => live.addSupervisor(about),
  // The keepers are told the new state directly, in place of another reading of the audience.
  after: ({ keepers }, userId) => keepers.appoint(userId, true),
});

const removeSupervisor = (): ModerationAction => ({
  label: pick('移除房管', 'Remove moderator'),
  done: pick('已移除房管', 'Moderator removed'),
  failure: '移除房管失败',
  run: (live, about) => live.removeSupervisor(about),
  after: ({ keepers }, userId) => keepers.appoint(userId, false),
});

/**
 * How a room's state follows from what the service says of it, family by family: which fields a family speaks for, and
 * what a message of the family tells. A message may also tell of other families' fields; there it only counts as long
 * as they haven't said something newer themselves, so that a late message never turns back more than its own.
 */
import type { LiveObsRoomState } from '@/core/network/api/live/live-room-states';
import { LiveObsRoomState as roomStates } from '@/core/network/api/live/live-room-states';
import type {
  LiveRoomRuntimeEvent,
  LiveRoomRuntimeEventFamily,
  LiveRoomRuntimeTopOnlineUser,
} from './live-room-runtime-event';
import type {
  LiveRoomRuntimeFacts,
  LiveRoomRuntimeStreamSnapshot,
} from './live-room-runtime-stream-snapshot';
import { said } from './said';

interface Family {
  /**
   * A field belongs under one family only: ownerOf keeps a single owner for it, the last one
   * listed. withReading also copies exactly these fields when the family's number lets it.
   */
  readonly speaksFor: readonly (keyof LiveRoomRuntimeFacts)[];
  /**
   * May answer with other families' fields, which withEvent then sifts by time. A field left out
   * stays as it was; one given as null is erased.
   */
  readonly tells: (event: LiveRoomRuntimeEvent, now: LiveRoomRuntimeFacts) => Partial<LiveRoomRuntimeFacts>;
}

export const runtimeFamilies: Readonly<Record<LiveRoomRuntimeEventFamily, Family>> = {
  metrics: {
    speaksFor: ['metrics', 'topUsers'],
    // Counts are laid over the old ones, so a missing one survives: 9 online with a peak of 20,
    // told only of 12 online, becomes 12 with a peak of 20. Heat has a family of its own and has
    // to pass the time check.
    tells: ({ onlineCount, peakOnlineCount, totalViews, heat, topUsers }, now) => ({
      metrics: { ...now.metrics, ...said({ onlineCount, peakOnlineCount, totalViews }) },
      topUsers: topUsersAfter(now.topUsers, topUsers, onlineCount),
      ...said({ heat }),
    }),
  },
  heat: { speaksFor: ['heat'], tells: ({ heat }) => said({ heat }) },
  roomState: {
    speaksFor: [
      'publisherStatus',
      'availability',
      'legacyLiveStatus',
      'liveStatus',
      'endConfirmation',
      'ingestType',
      'recordId',
      'pauseReason',
    ],
    tells: (event) => ({ ...broadcastIn(event), ...said({ publisherStatus: roomStateIn(event) }) }),
  },
  session: {
    speaksFor: [
      'sessionStatus',
      'sessionId',
      'generation',
      'pushAttemptId',
      'credentialVersion',
      'clientSessionId',
      'pushHeartbeatAt',
      'preemptedSessionId',
      'preemptionReason',
    ],
    tells: ({ sessionStatus, sessionId, generation }) => said({ sessionStatus, sessionId, generation }),
  },
  mediaHealth: { speaksFor: ['mediaHealth'], tells: ({ mediaHealth }) => said({ mediaHealth }) },
  audienceState: {
    speaksFor: [
      'audienceState',
      'canWatch',
      'canChat',
      'resumeAvailable',
      'resumeDeadline',
      'currentPauseReason',
    ],
    // Unlike roomState, which leaves publisherStatus alone when nothing says it, this falls back
    // to offline. The field is roomState's, so it still counts only if that family hasn't spoken
    // at the same time or later.
    tells: (event) => ({ ...broadcastIn(event), publisherStatus: roomStateIn(event) ?? 'offline' }),
  },
  playbackSource: {
    speaksFor: ['playbackSourceVersion'],
    // An `ended` is not taken from here, so a change of source never brings in `over` and its
    // clearing of the broadcast.
    tells: (event) => ({
      ...watchingIn(event),
      ...(event.audienceState !== 'unknown' &&
        event.audienceState !== 'ended' &&
        said({ audienceState: event.audienceState })),
    }),
  },
};

export const runtimeFamilyNames = Object.keys(runtimeFamilies) as readonly LiveRoomRuntimeEventFamily[];

const ownerOf = new Map(
  runtimeFamilyNames.flatMap((family) => runtimeFamilies[family].speaksFor.map((field) => [field, family])),
);

/** The state with what a message tells. */
export function withEvent(
  now: LiveRoomRuntimeStreamSnapshot,
  event: LiveRoomRuntimeEvent,
): LiveRoomRuntimeStreamSnapshot {
  const { family, version, occurredAt } = event;
  const lastEventAt = { ...now.lastEventAt, [family]: occurredAt };
  // Fields of the message's own family pass without a look at their age; a field that no family
  // lists is treated the same way.
  const told = Object.entries(runtimeFamilies[family].tells(event, now)).filter(([field]) => {
    const owner = ownerOf.get(field as keyof LiveRoomRuntimeFacts) ?? family;
    if (owner === family) return true;
    // Compares with `now`, not with the copy changed below. If roomState last spoke at 40 and an
    // audience message comes at 50, recordId and pauseReason both pass; against the copy, the
    // second would meet 50 and be dropped. Equal times lose.
    if (occurredAt <= now.lastEventAt[owner]) return false;
    lastEventAt[owner] = occurredAt;
    return true;
  });
  // Only the message's own family gets the new version, even where other families' fields were
  // taken, because versions are counted per family and withReading compares them that way.
  return {
    ...now,
    ...Object.fromEntries(told),
    versions: { ...now.versions, [`${family}Version`]: version },
    lastEventAt,
    stale: false,
  };
}

const watchingIn = (event: LiveRoomRuntimeEvent) =>
  said({
    canWatch: event.canWatch,
    canChat: event.canChat,
    resumeAvailable: event.resumeAvailable,
    resumeDeadline: event.resumeDeadline,
    playbackSourceVersion: event.playbackSourceVersion,
    recordId: event.recordId,
    sessionId: event.sessionId,
    generation: event.generation,
  });

/** Nothing of an ended broadcast is left to take up. */
const over: Partial<LiveRoomRuntimeFacts> = {
  audienceState: 'ended',
  canWatch: false,
  canChat: false,
  resumeAvailable: false,
  resumeDeadline: null,
  currentPauseReason: null,
  playbackSourceVersion: null,
  recordId: null,
  sessionId: null,
  generation: null,
};

/**
 * `over` and currentPauseReason stay outside `said` because their nulls must erase: a message
 * without a pause reason clears currentPauseReason but leaves pauseReason as it was. The fields of
 * `over` have four owners, so a late end may be applied in part.
 */
const broadcastIn = (event: LiveRoomRuntimeEvent): Partial<LiveRoomRuntimeFacts> => ({
  ...said({
    legacyLiveStatus: event.liveStatus,
    sessionStatus: event.sessionStatus,
    availability: event.availability,
    endConfirmation: event.endConfirmation,
    ingestType: event.ingestType,
    pauseReason: event.pauseReason,
  }),
  ...(event.audienceState === 'ended'
    ? over
    : {
        ...watchingIn(event),
        ...said({ audienceState: event.audienceState }),
        currentPauseReason: event.pauseReason,
      }),
});

const byAudience = {
  watching: 'living',
  weakNetwork: 'living',
  recovering: 'living',
  anchorAway: 'paused',
  ended: 'ended',
} as const;
/**
 * Indexed by the numbers liveStatusOf gives, so both orders must agree. A number outside 0 to 3,
 * such as 7, ends up as offline in roomStateIn.
 */
const byNumber: readonly LiveObsRoomState[] = ['offline', 'living', 'paused', 'ended'];

/** The room's state by its own word, or else by what viewers see, or by the old number. Null when nothing says it. */
function roomStateIn({
  roomStateText,
  audienceState,
  liveStatus,
}: LiveRoomRuntimeEvent): LiveObsRoomState | null {
  const state = roomStates.fromApi(roomStateText?.trim());
  if (state !== 'unknown') return state;
  if (audienceState && audienceState !== 'unknown') return byAudience[audienceState];
  return liveStatus === null ? null : (byNumber[liveStatus] ?? 'offline');
}

export const isDisplayable = ({ avatarUrl }: LiveRoomRuntimeTopOnlineUser): boolean =>
  Boolean(avatarUrl?.trim());

/** Those on top stay until there are others to show, or nobody is left. */
export function topUsersAfter(
  now: readonly LiveRoomRuntimeTopOnlineUser[],
  next: readonly LiveRoomRuntimeTopOnlineUser[] | null,
  onlineCount: number | null,
): readonly LiveRoomRuntimeTopOnlineUser[] {
  if (!next) return now;
  // Only a real 0 empties the list; null means the count wasn't told. An empty list is handed back
  // itself, not replaced by a new one.
  if (onlineCount === 0) return now.length === 0 ? now : [];
  // A list in which nobody has an avatar counts as nothing to show. For an equal list the old
  // array is returned, so its identity tells that nothing changed.
  return next.some(isDisplayable) && !isSameList(now, next) ? next : now;
}

function isSameList(
  a: readonly LiveRoomRuntimeTopOnlineUser[],
  b: readonly LiveRoomRuntimeTopOnlineUser[],
): boolean {
  // Only id, name and avatar count, so a change in anything else doesn't replace the list. A null
  // and an empty name join to the same text.
  const fingerprint = (user: LiveRoomRuntimeTopOnlineUser | undefined) =>
    [user?.userId, user?.nickName, user?.avatarUrl].join('|');
  // Position matters: the same users in another order make a different list.
  return a.length === b.length && a.every((user, i) => fingerprint(user) === fingerprint(b[i]));
}

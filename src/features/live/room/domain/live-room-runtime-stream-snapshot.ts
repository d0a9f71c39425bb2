/** All that is known of a room while somebody is in it: a reading of the whole, and the messages since. */
import type { ImLoginRuntimeSnapshotDto } from '@/core/network/api/im/im-login-dto';
import type { LiveRoomNewInfoVO } from '@/core/network/api/live/live-room-new-info-vo';
import type {
  LiveObsAudienceState,
  LiveObsRoomState,
  LiveObsSessionStatus,
  LiveRoomEndConfirmation,
  LiveRoomIngestType,
  LiveRoomLiveStatus,
  LiveRoomMediaHealth,
  LiveRoomPlaybackAvailability,
  LiveRoomRuntimeVersionState,
} from '@/core/network/api/live/live-room-states';
import type { LiveRoomInfo } from '@/core/network/api/live/live-user-living-room-data';
import type { LiveRoomRuntimeEventFamily, LiveRoomRuntimeTopOnlineUser } from './live-room-runtime-event';
import {
  currentLiveRecordId,
  effectiveChannelId,
  effectiveCurrentSessionId,
  hasSnapshotIdentityConflict,
  known,
  resolveImBindingChannelId,
} from './room-info';
import { said } from './said';

/**
 * Never null: 0 stands for an empty room and for counts that nobody has told, as after
 * `fromAnchorRoom`.
 */
export interface LiveRoomMetrics {
  readonly onlineCount: number;
  readonly peakOnlineCount: number;
  readonly totalViews: number;
}

/** What readings and messages change. Which family speaks for a field stands in `runtime-families.ts`. */
export interface LiveRoomRuntimeFacts {
  /**
   * While it is null, no message is dropped for being about another broadcast.
   */
  readonly recordId: string | null;
  /** Whether the anchor's account is there. */
  readonly liveStatus: LiveRoomLiveStatus;
  readonly sessionStatus: LiveObsSessionStatus;
  /**
   * A message of the `mediaHealth` family that leaves this out is still accepted, but makes the
   * reducer ask for a new reading.
   */
  readonly mediaHealth: LiveRoomMediaHealth;
  /** The room's own state. */
  readonly publisherStatus: LiveObsRoomState;
  readonly availability: LiveRoomPlaybackAvailability;
  /**
   * Its empty value is 'none', unlike the 'unknown' of its neighbours; `fromLogin` turns 'unknown'
   * into 'none'.
   */
  readonly endConfirmation: LiveRoomEndConfirmation;
  readonly ingestType: LiveRoomIngestType;
  readonly audienceState: LiveObsAudienceState;
  readonly channelId: string | null;

  /**
   * This and the four below come with a bootstrap or the anchor's own room. After `fromLogin` they
   * are null, which means unsaid and not false.
   */
  readonly imChannelState: string | null;
  readonly imChannelReady: boolean | null;
  readonly publishReady: boolean | null;
  readonly playbackReady: boolean | null;
  /**
   * Not one of the numbers in `versions`, so it plays no part in judging whether a message is
   * late.
   */
  readonly readinessVersion: number | null;

  readonly canWatch: boolean | null;
  readonly canChat: boolean | null;
  readonly resumeAvailable: boolean | null;
  /** 0 offline, 1 living, 2 paused, 3 ended. */
  readonly legacyLiveStatus: number | null;
  /**
   * Each reading gives this and `currentPauseReason` the same value; only messages can make them
   * differ.
   */
  readonly pauseReason: string | null;
  /**
   * Compared only when the generations are equal. With generation 8 on both sides, 's9' against
   * 's8' is a conflict; with 9 against 8 it is simply the next sender.
   */
  readonly sessionId: string | null;
  /**
   * Messages with a lower one are dropped as a former sender's. 0 counts as known, since only null
   * is taken for none.
   */
  readonly generation: number | null;
  /**
   * A message that names a different attempt counts only if its `credentialVersion` is higher than
   * the room's.
   */
  readonly pushAttemptId: string | null;
  /**
   * With 4 here, a message naming 3 is dropped, while one that names none isn't dropped for it.
   */
  readonly credentialVersion: number | null;
  readonly clientSessionId: string | null;
  readonly pushHeartbeatAt: Date | null;
  readonly preemptedSessionId: string | null;
  readonly preemptionReason: string | null;
  /** Unlike `pauseReason` it is gone when the pause is over. */
  readonly currentPauseReason: string | null;
  readonly resumeDeadline: Date | null;
  /**
   * The version of the source itself. How many messages about it were counted is
   * `versions.playbackSourceVersion`, another number.
   */
  readonly playbackSourceVersion: number | null;

  readonly metrics: LiveRoomMetrics;
  readonly heat: number;
  /**
   * Among the readings only `fromLogin` fills it; the others start with an empty list.
   */
  readonly topUsers: readonly LiveRoomRuntimeTopOnlineUser[];
}

/**
 * The facts, plus whose room it is and how far they can be relied on. The constant of the same
 * name further down makes these.
 */
export interface LiveRoomRuntimeStreamSnapshot extends LiveRoomRuntimeFacts {
  /**
   * Empty where a reading named no room; the reducer then takes messages of whichever room.
   */
  readonly roomId: string;
  readonly anchorUserId: string | null;
  /**
   * The number of the newest word per family. A message must exceed it to count. 0 means none yet,
   * so the first one may carry any number from 1 up without showing a gap.
   */
  readonly versions: LiveRoomRuntimeVersionState;
  /** When the newest word on each family was said; 0 for none since the last reading. */
  readonly lastEventAt: Readonly<Record<LiveRoomRuntimeEventFamily, number>>;
  /** When the last reading came, in milliseconds since the epoch. */
  readonly receivedAt: number | null;
  /** A new reading is under way. */
  readonly compensating: boolean;
  /** Something was missed, so that only a new reading can be trusted. */
  readonly stale: boolean;
}

/**
 * What each maker below starts from, so a field that a source doesn't name stays unknown and isn't
 * left over from an earlier snapshot. Leaving out `roomId` forces each maker to give one. The
 * nested objects are shared by all snapshots that don't replace them, so they must not be changed
 * in place.
 */
const nothing: Omit<LiveRoomRuntimeStreamSnapshot, 'roomId'> = {
  anchorUserId: null,
  recordId: null,
  liveStatus: 'unknown',
  sessionStatus: 'unknown',
  mediaHealth: 'unknown',
  publisherStatus: 'unknown',
  availability: 'unknown',
  endConfirmation: 'none',
  ingestType: 'unknown',
  audienceState: 'unknown',
  channelId: null,
  imChannelState: null,
  imChannelReady: null,
  publishReady: null,
  playbackReady: null,
  readinessVersion: null,
  canWatch: null,
  canChat: null,
  resumeAvailable: null,
  legacyLiveStatus: null,
  pauseReason: null,
  sessionId: null,
  generation: null,
  pushAttemptId: null,
  credentialVersion: null,
  clientSessionId: null,
  pushHeartbeatAt: null,
  preemptedSessionId: null,
  preemptionReason: null,
  currentPauseReason: null,
  resumeDeadline: null,
  playbackSourceVersion: null,
  metrics: { onlineCount: 0, peakOnlineCount: 0, totalViews: 0 },
  heat: 0,
  topUsers: [],
  versions: {
    metricsVersion: 0,
    roomStateVersion: 0,
    audienceStateVersion: 0,
    playbackSourceVersion: 0,
    heatVersion: 0,
    sessionVersion: 0,
    mediaHealthVersion: 0,
  },
  lastEventAt: {
    metrics: 0,
    roomState: 0,
    audienceState: 0,
    playbackSource: 0,
    heat: 0,
    session: 0,
    mediaHealth: 0,
  },
  receivedAt: null,
  compensating: false,
  stale: false,
};

/**
 * 'ended' and 'unknown' are among the states that aren't listed and so don't keep the chat.
 */
const chatStates: readonly LiveObsAudienceState[] = ['watching', 'weakNetwork', 'recovering', 'anchorAway'];

/** Whether viewers go on talking, picture or not. */
export const keepsChat = (state: LiveObsAudienceState): boolean => chatStates.includes(state);

/** What the owner's description says in the same words, whoever reads it. */
const ownerFacts = (room: Omit<LiveRoomInfo, 'startTime' | 'endTime'>) => ({
  imChannelState: room.imChannelState,
  imChannelReady: room.imChannelReady,
  publishReady: room.publishReady,
  playbackReady: room.playbackReady,
  readinessVersion: room.readinessVersion,
  canWatch: room.canWatch,
  canChat: room.canChat,
  resumeAvailable: room.resumeAvailable,
  legacyLiveStatus: room.liveStatus,
  pauseReason: room.pauseReason,
  generation: room.currentGeneration,
  clientSessionId: room.clientSessionId,
  pushHeartbeatAt: room.pushHeartbeatAt,
  preemptedSessionId: room.preemptedSessionId,
  preemptionReason: room.preemptionReason,
  currentPauseReason: room.pauseReason,
  resumeDeadline: room.resumeDeadline,
  playbackSourceVersion: room.playbackSourceVersion,
});

/**
 * The service sends two numbers for playback: `playbackSourceVersion` for the source and
 * `playbackSourceEventVersion` for the messages about it. This type asks for the second.
 */
type Numbered = Omit<LiveRoomRuntimeVersionState, 'playbackSourceVersion'> & {
  readonly playbackSourceEventVersion: number;
};

/**
 * Named one by one because one name changes on the way: with source version 3 and event version
 * 12, `versions.playbackSourceVersion` must become 12. Taking the 3 would let messages 4 to 12
 * count again.
 */
const versionsOf = (sent: Numbered): LiveRoomRuntimeVersionState => ({
  metricsVersion: sent.metricsVersion,
  roomStateVersion: sent.roomStateVersion,
  audienceStateVersion: sent.audienceStateVersion,
  playbackSourceVersion: sent.playbackSourceEventVersion,
  heatVersion: sent.heatVersion,
  sessionVersion: sent.sessionVersion,
  mediaHealthVersion: sent.mediaHealthVersion,
});

/**
 * `of` gives the blank room that the reducer starts from when it has none; the others each turn
 * one kind of answer into a whole snapshot.
 */
export const LiveRoomRuntimeStreamSnapshot = {
  /** A room of which only the name is known. */
  of: (roomId: string): LiveRoomRuntimeStreamSnapshot => ({ ...nothing, roomId }),

  /** As somebody finds the room who comes in. Of one that contradicts itself only its name counts. */
  fromAudienceBootstrap(info: LiveRoomNewInfoVO, now: number): LiveRoomRuntimeStreamSnapshot {
    const roomId = info.roomId ?? '';
    // `receivedAt` stays null, since this doesn't count as a reading, and the two flags tell that
    // a proper one is still due.
    if (hasSnapshotIdentityConflict(info)) return { ...nothing, roomId, compensating: true, stale: true };
    // May be missing, and then the answer's own fields have to do. It also lends its
    // `mediaHealthVersion` where the answer's own is 0.
    const room = info.liveRoom;
    // Also the weakest source for `canChat`. The spreads below go from weak to strong: this guess,
    // then the owner's description, then the answer's own fields, each winning where `said` lets a
    // field through. 'watching' guesses true, which a spoken false overrides; a state that doesn't
    // keep the chat guesses null and not false. Identity, states and counts come after the
    // spreads, so nothing overrides them.
    const audienceState = known<LiveObsAudienceState>(info.audienceState, room?.audienceState);
    return {
      ...nothing,
      canChat: keepsChat(audienceState) || null,
      ...(room && said(ownerFacts(room))),
      ...said({
        imChannelState: info.imChannelState,
        imChannelReady: info.imChannelReady,
        publishReady: info.publishReady,
        playbackReady: info.playbackReady,
        readinessVersion: info.readinessVersion,
        canWatch: info.canWatch,
        canChat: info.canChat,
        resumeAvailable: info.resumeAvailable,
        generation: info.currentGeneration,
        resumeDeadline: info.resumeDeadline,
        playbackSourceVersion: info.playbackSourceVersion,
      }),
      roomId,
      recordId: currentLiveRecordId(info),
      anchorUserId: info.anchorUser?.userId ?? null,
      liveStatus: info.accountPresence,
      sessionStatus: known<LiveObsSessionStatus>(info.publisherSession, room?.publisherSession),
      mediaHealth: info.mediaHealth,
      publisherStatus: known<LiveObsRoomState>(info.roomState, room?.roomState),
      availability: known<LiveRoomPlaybackAvailability>(info.roomAvailability, room?.roomAvailability),
      endConfirmation: info.publishIntent,
      ingestType: info.sourceMode,
      audienceState,
      channelId: effectiveChannelId(info),
      sessionId: effectiveCurrentSessionId(info),
      pushAttemptId: room?.publisherPushAttemptId ?? null,
      credentialVersion: room?.publisherCredentialVersion ?? null,
      metrics: {
        onlineCount: info.onlineCount,
        peakOnlineCount: info.peakOnlineCount,
        totalViews: info.totalViews,
      },
      heat: info.displayHeat,
      versions: {
        ...versionsOf(info),
        mediaHealthVersion: info.mediaHealthVersion || (room?.mediaHealthVersion ?? 0),
      },
      receivedAt: now,
    };
  },

  /** The anchor's own room, which the service sends without counts and versions. */
  fromAnchorRoom(room: LiveRoomInfo, now: number): LiveRoomRuntimeStreamSnapshot {
    // The owner's facts go in without `said`, as there is no earlier layer here that a null could
    // wipe out. Metrics, heat and versions stay at 0, so the first message of each family can
    // count. An empty channel id becomes null.
    return {
      ...nothing,
      ...ownerFacts(room),
      roomId: room.roomId ?? '',
      recordId: room.recordId,
      anchorUserId: room.userId,
      liveStatus: room.accountPresence ?? 'unknown',
      sessionStatus: room.publisherSession ?? 'unknown',
      mediaHealth: room.mediaHealth ?? 'unknown',
      publisherStatus: room.roomState ?? 'unknown',
      availability: room.roomAvailability ?? 'unknown',
      endConfirmation: room.publishIntent ?? 'none',
      ingestType: room.sourceMode ?? 'unknown',
      audienceState: room.audienceState ?? 'unknown',
      channelId: resolveImBindingChannelId(room) || null,
      sessionId: room.currentSessionId,
      receivedAt: now,
    };
  },

  /** As the answer to the messaging login of a room tells it. */
  fromLogin(login: ImLoginRuntimeSnapshotDto, now: number): LiveRoomRuntimeStreamSnapshot {
    // What the login doesn't tell, such as `audienceState`, `ingestType` and `canWatch`, stays
    // unknown. The time in the answer goes before the device's `now`, which only fills in when
    // there is none.
    return {
      ...nothing,
      roomId: login.roomId,
      recordId: login.liveRecordId,
      anchorUserId: login.anchorUserId,
      liveStatus: login.accountPresence,
      sessionStatus: login.publisherSession,
      mediaHealth: login.mediaHealth,
      publisherStatus: login.roomState,
      availability: login.roomAvailability,
      endConfirmation: login.publishIntent === 'unknown' ? 'none' : login.publishIntent,
      legacyLiveStatus: login.liveStatus,
      pauseReason: login.stateReason,
      currentPauseReason: login.stateReason,
      sessionId: login.currentSessionId,
      generation: login.currentGeneration,
      metrics: {
        onlineCount: login.onlineCount,
        peakOnlineCount: login.peakOnlineCount,
        totalViews: login.totalViews,
      },
      heat: login.displayHeat,
      topUsers: login.topOnlineUsers,
      versions: versionsOf(login),
      receivedAt: login.updatedAt ?? now,
    };
  },
};

/** How a new reading of a room is laid over what is known of it. */
import type {
  LiveRoomRuntimeFacts,
  LiveRoomRuntimeStreamSnapshot as Snapshot,
} from './live-room-runtime-stream-snapshot';
import { runtimeFamilies, runtimeFamilyNames, topUsersAfter } from './runtime-families';
import { said } from './said';

/** Family by family, the one with the newer number counts; of equal ones the reading, which is the whole. */
export function withReading(now: Snapshot, reading: Snapshot): Snapshot {
  const merged: Record<string, unknown> = { ...now };
  const versions = { ...now.versions };
  const next = { ...carriedOver(now, reading), ...saidIn(reading), ...judged(now, reading) };
  for (const family of runtimeFamilyNames) {
    const key = `${family}Version` as const;
    if (!isNewer(reading.versions[key], now.versions[key])) continue;
    versions[key] = reading.versions[key];
    for (const field of runtimeFamilies[family].speaksFor) merged[field] = next[field];
  }
  if (isNewer(reading.readinessVersion ?? 0, now.readinessVersion ?? 0)) {
    const { imChannelState, imChannelReady, publishReady, playbackReady, readinessVersion } = reading;
    Object.assign(
      merged,
      said({ imChannelState, imChannelReady, publishReady, playbackReady, readinessVersion }),
    );
  }
  return {
    ...(merged as unknown as Snapshot),
    anchorUserId: now.anchorUserId ?? reading.anchorUserId,
    channelId: reading.channelId ?? now.channelId,
    versions,
    receivedAt: reading.receivedAt,
    stale: false,
    compensating: false,
  };
}

const isNewer = (read: number, known: number): boolean => (read > 0 ? read >= known : known < 1);

/** What the reading says outright: "unknown" says nothing. */
const saidIn = (reading: Snapshot) =>
  Object.fromEntries(Object.entries(said(reading)).filter(([, value]) => value !== 'unknown'));

/** What a reading that doesn't name it leaves as it was. The rest is gone with it. */
function carriedOver(now: Snapshot, reading: Snapshot): Snapshot {
  const isSettled = [0, 1, 3].includes(reading.legacyLiveStatus ?? -1);
  return {
    ...now,
    ...(isSettled && ({ publisherStatus: 'unknown', availability: 'unknown' } as const)),
    ...(!preservesResumeContext(now, reading) && {
      recordId: null,
      sessionId: null,
      generation: null,
      resumeDeadline: null,
      pauseReason: null,
      currentPauseReason: null,
      pushHeartbeatAt: null,
      preemptedSessionId: null,
      preemptionReason: null,
    }),
  };
}

const isStopped = ({ legacyLiveStatus, sessionStatus, publisherStatus }: Snapshot): boolean =>
  legacyLiveStatus === 0 ||
  legacyLiveStatus === 3 ||
  sessionStatus === 'ended' ||
  sessionStatus === 'stopRequested' ||
  publisherStatus === 'offline' ||
  publisherStatus === 'ended';

/** Whether the broadcast that was known may still be taken up after a reading that doesn't name it. */
function preservesResumeContext(now: Snapshot, reading: Snapshot): boolean {
  const { audienceState, legacyLiveStatus, sessionStatus, publisherStatus } = reading;
  if (audienceState !== 'unknown') return audienceState !== 'ended';
  if (legacyLiveStatus === 1) return false;
  const hadContext = Boolean(now.recordId?.trim()) || !['unknown', 'ended'].includes(now.audienceState);
  if (hadContext && isStopped(reading)) return true;
  if (sessionStatus !== 'unknown') return sessionStatus === 'recovering' || sessionStatus === 'paused';
  if (publisherStatus !== 'unknown') return publisherStatus === 'paused';
  if (legacyLiveStatus !== null) return legacyLiveStatus === 2;
  const wasPaused = now.sessionStatus === 'recovering' || now.sessionStatus === 'paused';
  return wasPaused || now.publisherStatus === 'paused' || now.legacyLiveStatus === 2;
}

/** Fields that follow from more than their own word. */
function judged(now: Snapshot, reading: Snapshot): Partial<LiveRoomRuntimeFacts> {
  const sessionStatus = sessionAfter(now, reading);
  if (isPassingNought(now, reading)) return { sessionStatus, metrics: now.metrics, topUsers: now.topUsers };
  return {
    sessionStatus,
    topUsers: topUsersAfter(now.topUsers, reading.topUsers, reading.metrics.onlineCount),
  };
}

function sessionAfter(now: Snapshot, reading: Snapshot): Snapshot['sessionStatus'] {
  const { sessionStatus, publisherStatus, legacyLiveStatus } = reading;
  if (sessionStatus !== 'unknown') return sessionStatus;
  if (publisherStatus === 'living' || publisherStatus === 'ended') return publisherStatus;
  const wasPaused = now.sessionStatus === 'paused' || now.sessionStatus === 'recovering';
  if (publisherStatus === 'paused' && !wasPaused) return 'unknown';
  return [0, 1, 3].includes(legacyLiveStatus ?? -1) ? 'unknown' : now.sessionStatus;
}

/** While the picture is away the service may count nobody, although everybody is still there. */
function isPassingNought(now: Snapshot, reading: Snapshot): boolean {
  const isAway = ['weakNetwork', 'recovering', 'anchorAway'].includes(reading.audienceState);
  const isNews = reading.versions.metricsVersion > now.versions.metricsVersion;
  return isAway && !isNews && now.metrics.onlineCount > 0 && reading.metrics.onlineCount === 0;
}

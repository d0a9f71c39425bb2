/**
 * Where a visit stands, and the one table that says how it gets from there to anywhere else. Nobody writes a stage: it
 * follows from what has happened.
 */
import type { VisitRole } from './visit';

export type AudienceStage =
  | 'audienceChecking'
  | 'audiencePreparing'
  | 'audienceEncryptRequired'
  | 'audienceTicketRequired'
  | 'audiencePurchasing'
  | 'audienceWatching'
  | 'audienceRecovering'
  | 'audienceAnchorAway'
  | 'audienceClosed'
  | 'audienceExiting';
export type AnchorStage =
  | 'anchorPreparing'
  | 'anchorResumeDecision'
  | 'anchorStreaming'
  | 'anchorRecovering'
  | 'anchorStopping'
  | 'anchorSummary'
  | 'anchorPreempted';
export type LiveRoomPageFlowStage = AudienceStage | AnchorStage;

type Steps<S extends LiveRoomPageFlowStage> = Partial<Record<S, S>>;
const from = <S extends LiveRoomPageFlowStage>(stages: readonly S[], to: S): Steps<S> =>
  Object.fromEntries(stages.map((stage) => [stage, to])) as Steps<S>;

const inRoom = ['audienceWatching', 'audienceRecovering', 'audienceAnchorAway'] as const;
const atDoor = [
  'audienceChecking',
  'audiencePreparing',
  'audienceEncryptRequired',
  'audienceTicketRequired',
  'audiencePurchasing',
] as const;
const onAir = ['anchorStreaming', 'anchorRecovering'] as const;
const beforeAir = ['anchorPreparing', 'anchorResumeDecision'] as const;

/** A cause that isn't named for a stage leaves it as it is. */
export const audienceSteps = {
  entering: from<AudienceStage>([...atDoor, 'audienceClosed'], 'audienceChecking'),
  'password wanted': from<AudienceStage>(['audienceChecking'], 'audienceEncryptRequired'),
  'host not ready': from<AudienceStage>(['audienceChecking'], 'audiencePreparing'),
  'ticket wanted': from<AudienceStage>(
    ['audienceChecking', 'audiencePurchasing', ...inRoom],
    'audienceTicketRequired',
  ),
  'buying begun': from<AudienceStage>(['audienceChecking', 'audienceTicketRequired'], 'audiencePurchasing'),
  'buying stopped': from<AudienceStage>(['audiencePurchasing'], 'audienceTicketRequired'),
  admitted: from<AudienceStage>(
    ['audienceChecking', 'audienceTicketRequired', 'audiencePurchasing'],
    'audienceWatching',
  ),
  'free seconds over': from<AudienceStage>(inRoom, 'audienceTicketRequired'),
  'picture lost': from<AudienceStage>(['audienceWatching'], 'audienceRecovering'),
  'picture back': from<AudienceStage>(['audienceRecovering', 'audienceAnchorAway'], 'audienceWatching'),
  'host away': from<AudienceStage>(inRoom, 'audienceAnchorAway'),
  refused: from<AudienceStage>([...atDoor, ...inRoom], 'audienceClosed'),
  'broadcast over': from<AudienceStage>([...atDoor, ...inRoom], 'audienceClosed'),
  leaving: from<AudienceStage>([...atDoor, ...inRoom, 'audienceClosed'], 'audienceExiting'),
} as const;

export const anchorSteps = {
  prepared: from<AnchorStage>([...beforeAir, 'anchorPreempted'], 'anchorPreparing'),
  'resume offered': from<AnchorStage>([...beforeAir, 'anchorPreempted'], 'anchorResumeDecision'),
  'countdown begun': from<AnchorStage>(beforeAir, 'anchorStreaming'),
  'countdown stopped': from<AnchorStage>(onAir, 'anchorPreparing'),
  'room entered': from<AnchorStage>([...beforeAir, ...onAir], 'anchorStreaming'),
  'push up': from<AnchorStage>(onAir, 'anchorStreaming'),
  'push lost': from<AnchorStage>(onAir, 'anchorRecovering'),
  'stop begun': from<AnchorStage>([...beforeAir, ...onAir], 'anchorStopping'),
  'stop counted': from<AnchorStage>(['anchorStopping'], 'anchorSummary'),
  'summary left': from<AnchorStage>(['anchorStopping', 'anchorSummary'], 'anchorPreparing'),
  'own broadcast over': from<AnchorStage>([...beforeAir, ...onAir], 'anchorPreparing'),
  preempted: from<AnchorStage>([...beforeAir, ...onAir], 'anchorPreempted'),
} as const;

const steps: Readonly<Record<string, Steps<LiveRoomPageFlowStage>>> = { ...audienceSteps, ...anchorSteps };

export const firstStage = (role: VisitRole): LiveRoomPageFlowStage =>
  role === 'anchor' ? 'anchorPreparing' : 'audienceChecking';

export const stageAfter = (stage: LiveRoomPageFlowStage, cause: string): LiveRoomPageFlowStage =>
  steps[cause]?.[stage] ?? stage;

const oneOf = (stages: readonly LiveRoomPageFlowStage[]) => (stage: LiveRoomPageFlowStage) =>
  stages.includes(stage);

/** A viewer who has been let in and sees the live scene. */
export const isInRoom = oneOf(inRoom);
/** An anchor who sees the page on which a broadcast is prepared. */
export const isBeforeAir = oneOf(beforeAir);
/** An anchor whose broadcast runs, also while its picture doesn't arrive. */
export const isOnAir = oneOf(onAir);
/** A viewer before a gate: the room's chat isn't bound, so that little is heard of the room. */
export const isAtDoor = oneOf(atDoor);

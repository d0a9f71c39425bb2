import type { SettlementAuthDto } from '@/core/network/api/anchor/settlement-auth-api';
import type { Destination } from '@/router/typed-route';
import {
  type RealNameVerificationStatus,
  RealNameVerificationStatusRoute,
} from '@/shared/routes/certification-routes';

export type ReviewStage = 'none' | 'pending' | 'verified' | 'refused';

/** How an application stands that somebody at the service looks at. */
export interface Review {
  readonly stage: ReviewStage;
  /** Why it was refused. */
  readonly reason: string | null;
}

const stages: readonly ReviewStage[] = ['pending', 'verified', 'refused'];

/** `code`: 0 under review, 1 verified, 2 refused; anything else is no application. */
export const reviewOf = (code: number | null | undefined, reason: string | null = null): Review => ({
  stage: stages[code ?? -1] ?? 'none',
  reason,
});

export const notApplied: Review = reviewOf(null);

/** Whoever applies as an anchor shows the same papers: what becomes of those holds for the person too. */
export function personalReview(personal: Review, anchor: Review): Review {
  const isSettled = personal.stage === 'verified';
  const isFurther = anchor.stage === 'verified' || anchor.stage === 'pending';
  return !isSettled && isFurther ? { ...personal, stage: anchor.stage } : personal;
}

type Account = Pick<SettlementAuthDto, 'status' | 'rejectReason'>;

/** All accounts together stand where the best of them does. */
export function settlementReview(accounts: readonly Account[]): Review {
  if (accounts.length === 0) return notApplied;
  for (const code of [1, 0]) if (accounts.some(({ status }) => status === code)) return reviewOf(code);
  const refused = accounts.find(({ status }) => status === 2) ?? accounts[0];
  return reviewOf(2, refused?.rejectReason?.trim() || null);
}

const told: Readonly<Record<ReviewStage, RealNameVerificationStatus | null>> = {
  none: null,
  pending: 'submitted',
  verified: 'success',
  refused: 'failed',
};

/** The page that tells of an application; there is nothing to tell of one that wasn't made. */
export function statusPageOf({ stage, reason }: Review): Destination<unknown> | null {
  const status = told[stage];
  const why = stage === 'refused' && reason !== null ? { reason } : {};
  return status && RealNameVerificationStatusRoute.to({ status, ...why });
}

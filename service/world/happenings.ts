import type { Cancel } from '@/core/async/clock';
import type { Comment } from './community/comments';
import type { Target } from './community/target';
import type { Order, Parcel } from './mall/orders';
import type { Refund } from './mall/refunds';
import type { Entry } from './money/ledger';
import type { SettlementAccount } from './money/settlement-accounts';
import type { Withdrawal } from './money/withdrawals';
import type { AnchorAuth } from './people/anchor-auths';
import type { Level } from './people/levels';
import { worldPart } from './world';

/** What may concern somebody who isn't looking, by what has happened. */
export interface Happened {
  liked: { readonly target: Target; readonly personId: string };
  followed: { readonly followerId: string; readonly followeeId: string };
  commented: Comment;
  parcelSent: { readonly order: Order; readonly parcel: Parcel };
  /** Paid back, or refused. */
  refundEnded: Refund;
  userRose: { readonly personId: string; readonly to: Level };
  anchorRose: { readonly personId: string; readonly to: Level };
  /** Somebody has looked at a person's papers, at those of who wants to be live, or at where money goes. */
  identityDecided: AnchorAuth;
  anchorDecided: AnchorAuth;
  accountVerified: { readonly personId: string; readonly account: SettlementAccount };
  withdrawalEnded: Withdrawal;
  /** To whom somebody of customer service has written. */
  serviceSpoke: string;
  /** And that they haven't read it yet. */
  serviceUnheard: { readonly personId: string; readonly text: string };
  /** By whom, on one of their phones. */
  notificationsRead: string;
  /** Whose name, picture, number or the like. */
  profileChanged: string;
  /** Whom the platform lets say nothing for a time, or lets talk again. */
  muteChanged: string;
  /** The operators tell somebody something. */
  announced: Announcement;
  booked: Entry;
}

export interface Announcement {
  readonly personId: string;
  readonly title: string;
  readonly summary: string;
  /** HTML. */
  readonly content: string;
  readonly jumpType: string;
  readonly jumpPayload: string;
}

type Listener = { readonly [What in keyof Happened]?: (told: Happened[What]) => void };

/**
 * The place where an act is booked tells it here, once; what follows from it for others (in `running/`) hears it. Nobody
 * hears how the world was made.
 */
export class Happenings {
  private readonly listeners = new Set<Listener>();

  tell<What extends keyof Happened>(what: What, told: Happened[What]): void {
    for (const listener of this.listeners) listener[what]?.(told);
  }

  hear(listener: Listener): Cancel {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }
}

export const happenings = worldPart('happenings', () => new Happenings());

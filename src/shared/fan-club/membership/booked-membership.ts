import { EventStream } from '@/core/async/event-stream';
import { provide } from '@/core/state/provider';

export interface BookedMembership {
  readonly anchorId: string;
  readonly memberLevel: number | null;
  readonly themeColor: string | null;
}

/** The user has joined a club or stays in it, wherever they have decided that. */
export const bookedMembershipProvider = provide(
  'bookedMembership',
  () => new EventStream<BookedMembership>(),
  { keep: 'app' },
);

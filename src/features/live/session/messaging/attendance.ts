import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { type ImRepositoryImpl, imRepositoryProvider } from '../../room/data/im-repository';
import { type LiveRepository, liveRepositoryProvider } from '../../room/data/live-repository';
import type { VisitRole } from '../../room/domain/visit';

export interface Attendance {
  readonly role: VisitRole;
  readonly roomId: string;
  readonly liveRecordId: string;
  readonly userId: string;
}

/**
 * Whoever comes back waits so long until the service knows that they had gone. By then nothing is on its way any more that
 * would sign them off.
 */
const LEAVE_MS = 8000;

interface Leaving {
  readonly done: Promise<unknown>;
  readonly abort: AbortController;
}

/**
 * Tells the service who is in which room. It outlives the visits: whoever leaves a room and comes straight back must not be
 * signed off by the late leave, and whoever has left must not be counted by the late entry.
 */
export class AttendanceBook {
  private readonly leaving = new Map<string, Leaving>();
  /** By room, the viewer's stay there from the wish to come in until they leave. */
  private readonly stays = new Map<string, Attendance>();

  constructor(
    private readonly im: ImRepositoryImpl,
    private readonly live: LiveRepository,
    private readonly currentUserId: () => string | null,
  ) {}

  /** Null for whoever isn't let in, or has left meanwhile. */
  async enter(stay: Attendance): Promise<ImLoginDto | null> {
    const { role, roomId, liveRecordId, userId } = stay;
    if (role === 'anchor') return this.im.registerOrLoginAnchorToIm({ roomId, liveRecordId });
    this.stays.set(roomId, stay);
    const leaving = this.leaving.get(roomId);
    if (leaving) await withTimeOut(leaving.done, LEAVE_MS).catch(() => {});
    if (this.stays.get(roomId) !== stay) return null;
    // The client tries again what has got no answer, and would sign off who is back.
    leaving?.abort.abort();
    this.leaving.delete(roomId);
    const login = await this.im.registerOrLoginToIm({ roomId, liveRecordId, anonUserid: userId });
    // The service may have heard first that they leave, and then that they come, also where its answer got lost.
    if (!this.stays.has(roomId)) this.signOff(stay);
    return login;
  }

  /** Nobody waits for it. An anchor leaves with the broadcast. */
  leave(stay: Attendance): void {
    if (stay.role === 'anchor') return;
    this.stays.delete(stay.roomId);
    this.signOff(stay);
  }

  private signOff({ roomId, liveRecordId, userId }: Attendance): void {
    // Whoever has signed out can't be signed off any more: the service would take it for the next user's leave.
    if (this.currentUserId() !== userId) return;
    const before = this.leaving.get(roomId);
    const abort = before?.abort ?? new AbortController();
    const leave = this.live
      .leaveAudienceRoom({ roomId, liveRecordId, liveUserId: userId, signal: abort.signal })
      .catch((error) => Log.w(`[LiveController] leaveAudienceRoom failed roomId=${roomId}`, error));
    const done = Promise.all([before?.done, leave]).finally(() => {
      if (this.leaving.get(roomId)?.done === done) this.leaving.delete(roomId);
    });
    this.leaving.set(roomId, { done, abort });
  }
}

export const attendanceBookProvider = provide(
  'attendanceBook',
  (ref) =>
    new AttendanceBook(ref.handle(imRepositoryProvider), ref.handle(liveRepositoryProvider), () =>
      ref.container.read(currentUserIdProvider),
    ),
  { keep: 'app' },
);

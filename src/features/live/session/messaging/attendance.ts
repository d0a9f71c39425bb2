import { Log } from '@/core/log/log';
import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import { provide } from '@/core/state/provider';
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
 * Tells the service who is in which room. It outlives the visits: whoever leaves a room and comes straight back must not be
 * signed off by the late leave.
 */
export class AttendanceBook {
  private readonly leaving = new Map<string, Promise<void>>();

  constructor(
    private readonly im: ImRepositoryImpl,
    private readonly live: LiveRepository,
  ) {}

  /** Null for whoever isn't let in. */
  async enter({ role, roomId, liveRecordId, userId }: Attendance): Promise<ImLoginDto | null> {
    if (role === 'anchor') return this.im.registerOrLoginAnchorToIm({ roomId, liveRecordId });
    await this.leaving.get(roomId);
    return this.im.registerOrLoginToIm({ roomId, liveRecordId, anonUserid: userId });
  }

  /** Nobody waits for it. An anchor leaves with the broadcast. */
  leave({ role, roomId, liveRecordId, userId }: Attendance): void {
    if (role === 'anchor') return;
    const leave = this.live
      .leaveAudienceRoom({ roomId, liveRecordId, liveUserId: userId })
      .catch((error) => Log.w(`[LiveController] leaveAudienceRoom failed roomId=${roomId}`, error))
      .finally(() => {
        if (this.leaving.get(roomId) === leave) this.leaving.delete(roomId);
      });
    this.leaving.set(roomId, leave);
  }
}

export const attendanceBookProvider = provide(
  'attendanceBook',
  (ref) => new AttendanceBook(ref.handle(imRepositoryProvider), ref.handle(liveRepositoryProvider)),
  { keep: 'app' },
);

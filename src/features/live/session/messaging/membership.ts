import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import type { RoomChannel } from '../../chat/room-channel/room-channel';
import type { RoomLogin } from '../../room/state/room-login';
import type { RoomCounts } from '../../room/state/room-metrics';
import { viewerPresentProvider } from '../viewer-present';
import { type Attendance, attendanceBookProvider } from './attendance';

/** After the first try. Then the room waits until the line or the user comes back, or until the user wants to talk. */
const RETRIES_MS = { audience: [1000, 3000, 6000], anchor: [1000, 3000, 6000, 10_000, 15_000] };

export interface Place extends Attendance {
  readonly channelId: string;
}

/** What the visit keeps, taken while it runs: asked for later, it would be the next visit's. */
export interface OfVisit {
  readonly channel: RoomChannel;
  readonly login: RoomLogin;
  readonly counts: RoomCounts;
}

/** One viewer's stay among the people of one broadcast, from being let in to leaving. */
export class Membership {
  private isOver = false;
  private isRunning = false;
  private hasEntered = false;
  private isCounted = false;
  private failures = 0;
  private cancelRetry: Cancel = () => {};

  constructor(
    private readonly container: Container,
    private readonly visit: OfVisit,
    private readonly place: Place,
  ) {
    this.tryAgain();
  }

  /** Whatever has failed so far says nothing about now. Does no harm to who is in already. */
  tryAgain(): void {
    this.cancelRetry();
    this.failures = 0;
    void this.run();
  }

  leave(): void {
    this.isOver = true;
    this.cancelRetry();
    this.visit.channel.unbind();
    if (this.isCounted) this.container.handle(attendanceBookProvider).leave(this.place);
  }

  private async run(): Promise<void> {
    if (this.isRunning || !this.container.read(viewerPresentProvider)) return;
    this.isRunning = true;
    const isIn = await this.join().catch((error) => {
      Log.w('[LiveController] 观众 IM 补齐失败', error);
      return false;
    });
    this.isRunning = false;
    if (isIn || this.isOver) return;
    const wait = RETRIES_MS[this.place.role][this.failures++];
    if (wait === undefined) Log.w('[LiveController] 观众 IM 本轮补齐未完成，等待连接或前台恢复');
    else this.cancelRetry = clock.after(wait, () => void this.run());
  }

  private async join(): Promise<boolean> {
    if (!this.hasEntered && !(await this.enter())) return false;
    const isConnected = await this.container.handle(imSessionCoordinatorProvider).ensureLiveSession();
    return isConnected && !this.isOver && this.visit.channel.bind(this.place);
  }

  private async enter(): Promise<boolean> {
    const { container, visit, place } = this;
    // The service may count the viewer although its answer never comes.
    this.isCounted = true;
    const login = await container.handle(attendanceBookProvider).enter(place);
    if (!login || this.isOver) return false;
    this.hasEntered = true;
    visit.login.take(login);
    const { runtimeSnapshot } = login;
    if (runtimeSnapshot?.roomId === place.roomId) visit.counts.take(runtimeSnapshot);
    return true;
  }
}

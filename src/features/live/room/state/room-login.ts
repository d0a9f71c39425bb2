import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import { Controller, provideController } from '@/core/state/provider';

export class RoomLogin extends Controller<ImLoginDto | null> {
  protected override build(): null {
    return null;
  }

  take(login: ImLoginDto): void {
    this.state = login;
  }
}

/** What the service said of the viewer when it let them in: badge, club, whether they keep order. Null before. */
export const roomLoginProvider = provideController('roomLogin', () => new RoomLogin(), { keep: 'visit' });

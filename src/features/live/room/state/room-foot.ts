import { Controller, provideController } from '@/core/state/provider';

/** Whether a sheet hides the room's lower half. What shows only there isn't drawn meanwhile. */
export class RoomFoot extends Controller<{ readonly isHidden: boolean }> {
  protected override build() {
    return { isHidden: false };
  }

  tell(isHidden: boolean): void {
    if (this.state.isHidden !== isHidden) this.state = { isHidden };
  }
}

export const roomFootProvider = provideController('roomFoot', () => new RoomFoot(), { keep: 'visit' });

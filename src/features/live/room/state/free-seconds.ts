import { type Cancel, clock } from '@/core/async/clock';
import { provide } from '@/core/state/provider';
import { recordRefreshProvider } from './record-refresh';
import { roomProvider } from './room';

/**
 * Ends a free preview when the service says so. This phone only knows when to ask: it may have slept, and its seconds have
 * begun before the picture that the service counts from. Where nobody answers, its own count holds.
 */
export const freeSecondsProvider = provide(
  'freeSeconds',
  (ref) => {
    const room = ref.handle(roomProvider);
    const record = ref.handle(recordRefreshProvider);
    let cancel: Cancel = () => {};
    const end = async (endsAt: number) => {
      await record.refreshLiveRuntimeV2FromDirty();
      if (room.state.preview?.endsAt === endsAt) room.change('free seconds over');
    };
    const wait = (endsAt: number | undefined) => {
      cancel();
      if (endsAt !== undefined) cancel = clock.after(endsAt - clock.now(), () => void end(endsAt));
    };
    ref.onDispose(
      ref.container.listen(roomProvider, ({ preview }) => preview?.endsAt, wait, { immediate: true }),
    );
    ref.onDispose(() => cancel());
    return null;
  },
  { keep: 'visit' },
);

import { type Cancel, clock } from '@/core/async/clock';
import { provide } from '@/core/state/provider';
import { roomProvider } from './room';

/** Ends a free preview when its time has come. The service ends the picture by itself at that time. */
export const freeSecondsProvider = provide(
  'freeSeconds',
  (ref) => {
    const room = ref.handle(roomProvider);
    let cancel: Cancel = () => {};
    const wait = (endsAt: number | undefined) => {
      cancel();
      if (endsAt !== undefined)
        cancel = clock.after(endsAt - clock.now(), () => room.change('free seconds over'));
    };
    ref.onDispose(
      ref.container.listen(roomProvider, ({ preview }) => preview?.endsAt, wait, { immediate: true }),
    );
    ref.onDispose(() => cancel());
    return null;
  },
  { keep: 'visit' },
);

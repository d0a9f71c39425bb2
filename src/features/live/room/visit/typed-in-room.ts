import { type Provider, provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { currentVisitProvider } from './current-visit';

/**
 * A field of a live room. What somebody has begun to type is still there when the room comes back from the small window,
 * and when a guest has signed in for it, who then visits the room anew.
 */
export function provideTypedInRoom(name: string): Provider<TextEditingController> {
  const guestWordsProvider = provide(`${name} of a guest`, () => ({ roomId: '', text: '' }), { keep: 'app' });
  return provide(
    name,
    (ref) => {
      const { container } = ref;
      const isGuest = () => container.read(currentUserIdProvider) === null;
      const roomId = container.read(currentVisitProvider)?.roomId ?? '';
      const written = ref.handle(guestWordsProvider);
      const field = new TextEditingController(written.roomId === roomId ? written.text : '');
      written.text = '';
      if (isGuest())
        ref.onDispose(() => {
          if (!isGuest()) Object.assign(written, { roomId, text: field.text });
        });
      return field;
    },
    { keep: 'visit' },
  );
}

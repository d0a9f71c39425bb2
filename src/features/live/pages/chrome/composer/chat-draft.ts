import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { currentVisitProvider } from '../../../room/visit/current-visit';

/** Whoever signs in visits the room anew: what they wrote as a guest waits for them here. */
const guestWordsProvider = provide('guestWords', () => ({ roomId: '', text: '' }), { keep: 'app' });

/** What somebody has begun to write is still there when the room comes back from the small window. */
export const chatDraftProvider = provide(
  'chatDraft',
  (ref) => {
    const { container } = ref;
    const isGuest = () => container.read(currentUserIdProvider) === null;
    const roomId = container.read(currentVisitProvider)?.roomId ?? '';
    const written = ref.handle(guestWordsProvider);
    const draft = new TextEditingController(written.roomId === roomId ? written.text : '');
    written.text = '';
    if (isGuest())
      ref.onDispose(() => {
        if (!isGuest()) Object.assign(written, { roomId, text: draft.text });
      });
    return draft;
  },
  { keep: 'visit' },
);

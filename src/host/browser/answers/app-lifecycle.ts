import { appLifecycleChannel } from '../../channels/app-lifecycle';
import { answering } from '../stand-in';

/** A page can't end itself: `close` only says that the app has ended, and the app shows that. */
export const standIn = answering(appLifecycleChannel, ({ switches, tell }) => {
  const state = () => (switches.get('app.paused', false) ? 'paused' : 'resumed');
  switches.listen('app.paused', false, () => tell(appLifecycleChannel, 'changed', state()));
  return {
    read: state,
    close: () => tell(appLifecycleChannel, 'changed', 'detached'),
  };
});

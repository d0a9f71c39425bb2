import { provide } from '../state/provider';
import { appLifecycleProvider } from './app-lifecycle';

/** Whether the app may act of its own accord: it is in front, or nobody knows yet where it is. */
export const inForegroundProvider = provide<boolean>(
  'inForegroundProvider',
  (ref) => ref.watch(appLifecycleProvider, (state) => state === null || state === 'resumed'),
  { keep: 'app' },
);

import { useSyncExternalStore } from 'react';
import type { Tab } from './page-route';
import { useScreen } from './use-screen';

/** The tab that is open in the main shell. */
export function useTab(): Tab {
  const { navigator } = useScreen();
  return useSyncExternalStore(navigator.subscribe, () => navigator.view.tab);
}

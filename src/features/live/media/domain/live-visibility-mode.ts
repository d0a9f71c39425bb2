/** How the app's window can be seen. */
export type LiveVisibilityMode =
  'foreground' | 'background' | 'locked' | 'pipVisible' | 'splitVisible' | 'floatingVisible';

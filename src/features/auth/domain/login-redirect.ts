/** Where to go after the sign-in: only a path of the app's own, since whoever made the link chose it. */
export function safeRedirect(redirectTo: string | undefined): string | null {
  const target = redirectTo?.trim() ?? '';
  return target.startsWith('/') && !target.startsWith('//') ? target : null;
}

/** How the app names itself to the service. What can't stand in such a name is "unknown". */
export function composeAppUserAgent(buildNumber: string, version: string): string {
  return `Morvane/${tokenOf(version)} (Android; build/${tokenOf(buildNumber)})`;
}

function tokenOf(text: string): string {
  const trimmed = text.trim();
  return /^[!#$%&'*+\-.^_`|~0-9A-Za-z]+$/.test(trimmed) ? trimmed : 'unknown';
}

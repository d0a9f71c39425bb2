/**
 * The three addresses of the service: the app's page, the API (with the workbench) and the files. They differ only in
 * the port, so that everybody who knows one knows them all, from whatever machine it was reached.
 */
export interface Addresses {
  page: string;
  api: string;
  files: string;
}

/** All three, as somebody knows them who reached the service at `url`. */
export function addressesSeenAt(url: string, pagePort: number): Addresses {
  const at = (port: number) => `http://${new URL(url).hostname}:${port}`;
  return { page: at(pagePort), api: at(pagePort + 1), files: at(pagePort + 2) };
}

/** Whether a call may come from there: from the app's page, the workbench, or no page at all. */
export function isOwnOrigin(origin: string | undefined, { page, api }: Addresses): boolean {
  return origin === undefined || origin === page || origin === api;
}

/** What a page is given to show, in place of what stands at its address. */
export interface NavigationPayload {
  readonly title?: string | null;
  readonly html?: string | null;
  /** Where the document's relative links begin. */
  readonly baseUrl?: string | null;
}

export function hasHtml(payload: NavigationPayload | undefined): boolean {
  return Boolean(payload?.html?.trim());
}

declare module '@/shared/routes/passed-records' {
  interface PassedRecords {
    NavigationPayload: NavigationPayload;
  }
}

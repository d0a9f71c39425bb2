import type { ReactNode } from 'react';

/** Around a page with a film: black from the first frame on; then the page says itself where its picture shows through. */
export function FilmPageFrame({ children }: { readonly children: ReactNode }) {
  return children ?? <div style={{ position: 'absolute', inset: 0, background: '#000' }} />;
}

import type { ReactNode } from 'react';

/** Black from the first frame on; then the page says itself where its picture shows through. */
export function DramaPlayerFrame({ children }: { readonly children: ReactNode }) {
  return children ?? <div style={{ position: 'absolute', inset: 0, background: '#000' }} />;
}

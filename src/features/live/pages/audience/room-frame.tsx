import type { ReactNode } from 'react';
import type { PageProps } from '@/router/page-route';
import type { RoomAhead } from '@/shared/routes/live-routes';
import { LiveCoverBackdrop } from '../scene-parts/live-cover-backdrop';

/** What a tap on a room brings at once: its cover, until the page is there to draw it. */
export function RoomFrame({
  extra,
  children,
}: PageProps<unknown, RoomAhead> & { readonly children: ReactNode }) {
  return children ?? <LiveCoverBackdrop url={extra?.coverUrl} />;
}

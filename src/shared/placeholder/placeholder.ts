import { createElement, type ReactNode } from 'react';
import type { PageProps } from '@/router/page-route';

export type PlaceholderProps = Partial<PageProps<unknown, unknown>>;

/** Stands in a route for a page that isn't built yet; the page names the destination by these titles. */
export const placeholder =
  (zh: string, en: string) => async (): Promise<(props: PlaceholderProps) => ReactNode> => {
    const { PlaceholderPage } = await import('./placeholder-page');
    return (props) => createElement(PlaceholderPage, { ...props, zh, en });
  };

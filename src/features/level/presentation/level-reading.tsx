/*
 * Shows a provider's data through its children, or else a loading view or an error with a retry
 * that invalidates the provider.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { AsyncValue } from '@/core/state/async-value';
import type { Provider } from '@/core/state/provider';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';

/**
 * The flag decides the type: children that don't set it never have to deal with null, those that
 * set it must.
 */
type LevelReadingProps<T> = { readonly provider: Provider<AsyncValue<T>, unknown> } & (
  | { readonly mayBeNone?: false; readonly children: (data: NonNullable<T>) => ReactNode }
  | { readonly mayBeNone: true; readonly children: (data: T) => ReactNode }
);

/** What the service says of levels, or why there is nothing to show. */
export function LevelReading<T>({ provider, mayBeNone = false, children }: LevelReadingProps<T>) {
  const container = useContainer();
  const { status, data } = useWatch(provider);
  // Undefined means no answer yet, null an answer without content, which counts only if the caller
  // allows it.
  const isThere = mayBeNone ? data !== undefined : data !== undefined && data !== null;
  // Asked before the status, so data at hand stays in sight during a reload or after a failure.
  if (isThere) return children(data as NonNullable<T>);
  if (status === 'loading') return <MvStateView state="loading" message="" />;
  return (
    <MvStateView
      state="error"
      message={pick('等级加载失败，请稍后重试', 'Failed to load the levels. Please try again.')}
      onAction={() => container.invalidate(provider)}
    />
  );
}

import type { ReactNode } from 'react';
import type { AsyncValue } from '@/core/state/async-value';
import type { Provider } from '@/core/state/provider';
import { useContainer, useWatch } from '@/core/state/react-binding';
import styles from './loaded-view.module.css';
import { MvStateView, type MvStateViewSize } from './mv-state-view';

export interface LoadedViewProps<T> {
  readonly provider: Provider<AsyncValue<T>, unknown>;
  readonly children: (data: NonNullable<T>) => ReactNode;
  /** Stands there when the answer is null, which else counts as a failure. */
  readonly none?: ReactNode;
  /** Stands in the middle until there is an answer, in place of the grey spinner. */
  readonly loading?: ReactNode;
  /** What is said when it can't be had: "订单加载失败，请稍后重试". */
  readonly failedMessage?: string;
  readonly size?: MvStateViewSize | undefined;
}

/** What a provider has read, which stays while it is read anew. Before that a spinner, or a failure that can be tried again. */
export function LoadedView<T>({
  provider,
  children,
  none,
  loading,
  failedMessage,
  size,
}: LoadedViewProps<T>) {
  const container = useContainer();
  const { status, data } = useWatch(provider);
  if (data !== undefined && data !== null) return children(data);
  if (status === 'loading')
    return loading ? (
      <div className={styles.loading}>{loading}</div>
    ) : (
      <MvStateView state="loading" message="" size={size} />
    );
  if (status === 'data' && none !== undefined) return none;
  return (
    <MvStateView
      state="error"
      message={failedMessage}
      size={size}
      onAction={() => container.invalidate(provider)}
    />
  );
}

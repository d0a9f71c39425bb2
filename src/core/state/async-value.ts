/**
 * A value that has to be waited for. While it is loaded again, and after a failure, the last data stays, so that a
 * screen never empties itself only because something is being refreshed.
 */
export type AsyncValue<T> =
  | { readonly status: 'loading'; readonly data: T | undefined; readonly error: undefined }
  | { readonly status: 'data'; readonly data: T; readonly error: undefined }
  | { readonly status: 'error'; readonly data: T | undefined; readonly error: unknown };

export const AsyncValue = {
  loading: <T>(data?: T): AsyncValue<T> => ({ status: 'loading', data, error: undefined }),
  data: <T>(data: T): AsyncValue<T> => ({ status: 'data', data, error: undefined }),
  error: <T>(error: unknown, data?: T): AsyncValue<T> => ({ status: 'error', data, error }),
};

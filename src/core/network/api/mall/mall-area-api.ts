import { type ApiOf, get } from '../endpoint';

export const mallAreaRows = {
  /** The areas within another, or for pid 0 all of a level: 1 has the provinces. */
  listByPid: get('/p/area/listByPid', {
    query: ({ pid, level = 1 }: { pid: number; level?: number }) => (pid === 0 ? { level } : { pid }),
    read: (data): readonly unknown[] => (Array.isArray(data) ? data : []),
  }),
};

export type MallAreaApi = ApiOf<typeof mallAreaRows>;

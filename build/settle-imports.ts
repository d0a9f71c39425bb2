import { afterAll, vi } from 'vitest';

/** Code that a test has asked for in passing comes before the next file begins, whose worker is the same. */
afterAll(() => vi.dynamicImportSettled());

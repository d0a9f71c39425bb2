import { pick } from '@/core/l10n/pick';
import type { Taken } from '../data/taken-once';

/** What is said of a request that went through: perhaps it was the one before, which had seemed to fail. */
export const requestSent = (taken: Taken, words: string): string =>
  taken === 'now'
    ? words
    : pick('上一次的申请已经成功，没有重复提交', 'Your earlier request went through. Nothing was sent twice');

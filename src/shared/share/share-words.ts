import { pick } from '@/core/l10n/pick';
import type { ShareOutcome } from './share-coordinator';

const MOST_LETTERS = 120;

/** Cut between two characters, never through one. */
export function truncateShareDescription(text: string): string {
  const whole = text.trim();
  if (whole.length <= MOST_LETTERS) return whole;
  let end = 0;
  for (const { index, segment } of new Intl.Segmenter().segment(whole)) {
    if (index + segment.length > MOST_LETTERS) break;
    end = index + segment.length;
  }
  return `${whole.slice(0, end)}…`;
}

/** What the user reads of how it went; what is shared has its own words for being no card. */
export function shareWords(outcome: Exclude<ShareOutcome, 'invalidTarget'>): string {
  switch (outcome) {
    case 'shared':
      return pick('分享成功', 'Shared successfully');
    case 'cancelled':
      return pick('已取消微信分享', 'WeChat share cancelled');
    case 'notInstalled':
      return pick('请先安装微信', 'Please install WeChat first');
    case 'unavailable':
      return pick('微信暂不可用，请稍后重试', 'WeChat is unavailable. Please try again later.');
    case 'failed':
      return pick('微信分享失败，请稍后重试', 'WeChat share failed. Please try again later.');
  }
}

import { shortened } from '@/core/format/truncate';
import { pick } from '@/core/l10n/pick';
import type { ShareOutcome } from './share-coordinator';

const MOST_LETTERS = 120;

export const truncateShareDescription = (text: string): string => shortened(text.trim(), MOST_LETTERS);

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

/*
 * Checks how sharing a card ends for different host answers, links and settings. Each case is
 * boiled down to one string, either `shared` or the failure's reason and message, so that both are
 * compared together.
 */
import { expect, test } from 'vitest';
import { HostBridge } from '@/host/host-bridge';
import { HostReportedError, HostUnsupportedError } from '@/host/host-errors';
import { WechatWebpageShareChannelService } from './wechat-webpage-share';

const card = {
  title: '深夜点歌台',
  description: '今晚唱给你听',
  thumbnailUrl: '',
  shareUrl: 'https://morvane.example/live/1',
  target: 'friend',
} as const;

/**
 * The blanks around `host_paused` are deliberate input: the service trims both words before
 * comparing them.
 */
const handedOver = { status: 'dispatched', completionSource: ' host_paused ' };

async function outcomeOf(
  answer: unknown,
  { shareUrl = card.shareUrl as string, appId = 'wx1' } = {},
): Promise<string> {
  const call = async () => {
    // An `Error` given as the answer is thrown, so one table covers both answers and failures.
    if (answer instanceof Error) throw answer;
    return answer;
  };
  const bridge = new HostBridge({ call, listen: () => {} });
  const service = new WechatWebpageShareChannelService(bridge, appId, 'https://morvane.example/app/');
  return service.share({ ...card, shareUrl }).then(
    () => 'shared',
    (error) => `${error.reason} ${error.message}`,
  );
}

// A code with no entry of its own, such as `-4`, becomes `sdkFailed` but keeps its message.
// Without a message the general text stands in.
test.each<[unknown, string]>([
  [handedOver, 'shared'],
  [{ status: 'dispatched', completionSource: 'timeout' }, 'sdkFailed 微信分享未跳转到微信'],
  [null, 'sdkFailed 微信分享未跳转到微信'],
  [new HostReportedError('in_progress'), 'unavailable 微信分享失败'],
  [new HostReportedError('not_installed', '未安装微信'), 'notInstalled 未安装微信'],
  [new HostReportedError('-4', 'denied'), 'sdkFailed denied'],
  [new HostUnsupportedError('c', 'm'), 'platformUnsupported 当前平台暂不支持微信分享'],
])('when the host answers %j, the outcome is %s', async (answer, outcome) => {
  expect(await outcomeOf(answer)).toBe(outcome);
});

// In turn: the wrong scheme, no host, a fragment, no scheme, and nothing at all.
test.each(['http://morvane.example/', 'https://', 'https://morvane.example/#top', 'morvane.example', ''])(
  'the link %j is refused',
  async (shareUrl) => {
    expect(await outcomeOf(handedOver, { shareUrl })).toBe('sdkFailed 分享链接无效');
  },
);

test('without an id at WeChat nothing is shared', async () => {
  expect(await outcomeOf(handedOver, { appId: ' ' })).toBe('sdkNotConfigured 微信分享未配置');
});

/*
 * Runs the coordinator with the real codec and a fake WeChat service that records requests or
 * throws a chosen failure. The cases follow content from its checks to the finished card, and
 * failures from the service back to an outcome.
 */
import { expect, it } from 'vitest';
import {
  WechatWebpageShareException,
  type WechatWebpageShareFailureReason,
  type WechatWebpageShareRequest,
} from '../device/wechat-webpage-share';
import { parseUri, type Uri } from '../navigation/protocol/uri';
import type { ShareContent } from './share-content';
import { ShareCoordinator } from './share-coordinator';
import { ShareLandingUriCodec } from './share-landing-uri-codec';

const uri = (text: string) => parseUri(text) as Uri;
/**
 * The spaces around both texts are there on purpose: the card expected below has them trimmed off.
 */
const content: ShareContent = { navigationUri: uri('mv://live/1'), title: ' 海边 ', description: ' 来看 ' };

/**
 * With a `failure` the fake throws before it records anything; without one each request lands in
 * `sent`.
 */
function open(failure?: WechatWebpageShareFailureReason) {
  const sent: WechatWebpageShareRequest[] = [];
  const wechat = {
    async share(request: WechatWebpageShareRequest) {
      if (failure) throw new WechatWebpageShareException(failure, '');
      sent.push(request);
    },
  };
  const codec = new ShareLandingUriCodec('a.example', ['a.example']);
  return { sent, coordinator: new ShareCoordinator(wechat as never, codec) };
}

it('sends a card with the link’s web address, and the app’s own picture when there is no other', async () => {
  const { sent, coordinator } = open();
  expect(await coordinator.share('wechatTimeline', content)).toBe('shared');
  expect(sent).toEqual([
    {
      title: '海边',
      description: '来看',
      thumbnailUrl: 'https://a.example/wechat-share-thumbnail.png',
      shareUrl: 'https://a.example/share/live/1',
      target: 'timeline',
    },
  ]);
});

// Each fault replaces one field of good content. The last link passes the content checks and is
// stopped by the codec, being longer than 2048 characters.
it.each([
  { title: ' ' },
  { description: '' },
  { navigationUri: uri('https://a.example/') },
  { thumbnail: uri('data:image/png,x') },
  { navigationUri: uri(`mv://live/${'x'.repeat(3000)}`) },
])('sends nothing that can’t be shared', async (fault) => {
  const { sent, coordinator } = open();
  expect(await coordinator.share('wechatFriend', { ...content, ...fault })).toBe('invalidTarget');
  expect(sent).toEqual([]);
});

// `sdkFailed` has no outcome of its own and is told as `failed`.
it.each([
  ['cancelled', 'cancelled'],
  ['notInstalled', 'notInstalled'],
  ['sdkFailed', 'failed'],
] as const)('tells apart how it ended: %s', async (reason, outcome) => {
  expect(await open(reason).coordinator.share('wechatFriend', content)).toBe(outcome);
});

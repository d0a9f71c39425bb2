/*
 * Makes the chat's first line on the device and recognises it again by its fixed id. The bubble
 * relies on that to show the tip in full, and the height of an anchor's chat to count up to 64
 * rows for it instead of 2. The words come from the configured HTML, stripped to plain text, or
 * else from the built-in ones for anchors or viewers.
 */
import { pick } from '@/core/l10n/pick';
import { type ChatMessage, chatMessage } from './chat-message';

const ID = 'local-live-room-welcome-tip';

export const isWelcomeTip = ({ id }: ChatMessage): boolean => id === ID;

/** The rules of the house, as everybody's first line. `configured`: the service's own words for it, as HTML. */
export function welcomeTip(createdAt: number, isAnchor: boolean, configured: string): ChatMessage {
  // An empty result must fall back too, hence `||`: "<p> </p>" leaves one space, which is trimmed
  // to nothing.
  const text = plainTextFromHtml(configured) || (isAnchor ? forAnchor() : forViewers());
  return chatMessage({ id: ID, createdAt, text, isSystem: true });
}

/** Of everything but text, nothing is left, not even where a line broke. */
export const plainTextFromHtml = (html: string): string =>
  (new DOMParser().parseFromString(html, 'text/html').body.textContent ?? '')
    .replaceAll(/[\r\n]+/g, '')
    .replaceAll(/[ \t\u00a0]+/g, ' ')
    .trim();

/**
 * A function, so that `pick` is asked when a tip is made, not when the module loads.
 */
const forAnchor = () =>
  pick(
    '本平台提倡绿色健康直播，严禁在平台内外出现诱导未成年人送礼打赏、诈骗、赌博、非法转移财产、低俗色情、吸烟酗酒、人身伤害等不当行为，若有违反，平台有权对您采取包括暂停支付收益、冻结或封禁账号等措施，同时向相关部门依法追究您的法律责任。如因此给平台造成损失，有权向您全额追偿。',
    'This platform advocates healthy livestreaming. Inducing minors to tip, fraud, gambling, illegal fund transfers, obscenity, smoking, drinking, personal injury, and similar misconduct on or off the platform are strictly prohibited. Violations may result in suspended payouts, account freeze or ban, and legal action. The platform may seek full recovery for resulting losses.',
  );

const forViewers = () =>
  pick(
    '欢迎来到直播间!墨凡严禁未成年人直播或礼物消费。严禁违法违规、低俗色情、吸烟酗酒、人身伤害等直播内容。理性消费，如主播在直播中以不当方式诱导消费，请谨慎辨别。切勿私下交易，以防人身财产损失，谨防网络诈骗。',
    'Welcome to the live room! Morvane prohibits minors from live streaming or gift spending. Illegal, vulgar, pornographic, smoking, drinking, or harmful content is strictly forbidden. Spend rationally; if a host induces spending improperly, please identify carefully. Do not trade privately to avoid property loss; beware of online fraud.',
  );

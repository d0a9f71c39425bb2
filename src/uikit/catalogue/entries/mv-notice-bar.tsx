/*
 * Shows the notice bar once per variant, then with an action, with a blank action label and with
 * its own leading glyph and content. The first section is generated from the variants list, while
 * the second is written out; both share one message.
 */
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvNoticeBar, type MvNoticeBarVariant } from '@/uikit/feedback/notice-bar/mv-notice-bar';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * The type rejects a misspelt variant but doesn't notice one left out, so a new variant has to be
 * added here to get its case.
 */
const variants: MvNoticeBarVariant[] = ['neutral', 'prime', 'info', 'success', 'warning', 'error'];

export const entry: CatalogueEntry = {
  title: 'MvNoticeBar',
  sections: () => {
    const message = pick('当前网络不稳定，画面可能卡顿', 'The network is unstable; the picture may stall');
    // The handler does nothing, as only the look is shown. The blank-label case spreads this
    // object and replaces the label with three spaces, keeping the handler.
    const action = { label: pick('重试', 'Retry'), onPressed: () => {} };
    return [
      {
        title: 'variant',
        cases: Object.fromEntries(
          variants.map((variant) => [
            variant,
            <MvNoticeBar key={variant} variant={variant} message={message} onClose={() => {}} />,
          ]),
        ),
      },
      {
        title: 'content',
        cases: {
          'an action': <MvNoticeBar variant="warning" message={message} action={action} />,
          'an action without a label': (
            <MvNoticeBar variant="info" message={message} action={{ ...action, label: '   ' }} />
          ),
          'its own glyph and content': (
            <MvNoticeBar
              variant="prime"
              leading={<MvSvg icon={MvSvgIcon.cart} size={18} />}
              content={<b>{`${message}. `.repeat(3)}</b>}
            />
          ),
        },
      },
    ];
  },
};

/*
 * Supplies the catalogue with the looks of the app bar and of the back button on its own. The
 * texts are picked inside `sections`, so each call gives them in the language set at that time;
 * picked at the top of the module, they would stay in the language of its loading. The elements
 * made there are shared by the cases of that call.
 */
import { pick } from '@/core/l10n/pick';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * A handler without effect, for the back buttons that stand alone.
 */
const nothing = () => {};

export const entry: CatalogueEntry = {
  title: 'MvAppBar',
  sections: () => {
    const title = pick('我的订单', 'My orders');
    // Used together with `save`, so that the title has to share the bar's width with an action.
    const longTitle = pick('去年以来已付款但尚未发货的全部订单', 'All orders of last year that were paid');
    const back = <MvBackButton onPressed={nothing} />;
    const save = <span style={{ padding: '0 16px' }}>{pick('保存', 'Save')}</span>;
    // Each key is both the caption and the React key of its case. The first bar gets a title alone
    // and so shows the defaults; the others change one or a few props from there.
    return [
      {
        title: 'MvAppBar',
        cases: {
          'a way back': <MvAppBar title={title} />,
          'no way back': <MvAppBar title={title} automaticallyImplyLeading={false} />,
          'an action': <MvAppBar title={title} actions={save} />,
          'a long title': <MvAppBar title={longTitle} actions={save} />,
          'centerTitle={false}': <MvAppBar title={title} centerTitle={false} />,
          'centerTitle={false}, no way back': (
            <MvAppBar title={title} centerTitle={false} automaticallyImplyLeading={false} />
          ),
          'its own leading, title and colour': (
            <MvAppBar
              leading={<MvIconButton icon={MvSvgIcon.close} semanticLabel={pick('关闭', 'Close')} />}
              titleView={<MvPrice price={128} />}
              backgroundColor="var(--mv-color-surface-variant)"
            />
          ),
          elevation: <MvAppBar title={title} elevation={4} />,
        },
      },
      {
        title: 'MvBackButton',
        cases: {
          plain: back,
          'white, over a picture': (
            <div style={{ background: 'var(--mv-gradient-brand)' }}>
              <MvBackButton onPressed={nothing} color="#fff" />
            </div>
          ),
          'circular, a fill, half seen': (
            <MvBackButton onPressed={nothing} circular backgroundColor="var(--mv-color-fill)" opacity={0.5} />
          ),
        },
      },
    ];
  },
};

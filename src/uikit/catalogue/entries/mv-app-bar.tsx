import { pick } from '@/core/l10n/pick';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import type { CatalogueEntry } from '../catalogue-entry';

const nothing = () => {};

export const entry: CatalogueEntry = {
  title: 'MvAppBar',
  sections: () => {
    const title = pick('我的订单', 'My orders');
    const back = <MvBackButton onPressed={nothing} />;
    const save = <span style={{ padding: '0 16px' }}>{pick('保存', 'Save')}</span>;
    return [
      {
        title: 'MvAppBar',
        cases: {
          'a title, nowhere to go back to': <MvAppBar title={title} />,
          'a way back': <MvAppBar title={title} leading={back} />,
          'a way back and an action': <MvAppBar title={title} leading={back} actions={save} />,
          'a long title': <MvAppBar title={title.repeat(9)} leading={back} actions={save} />,
          'centerTitle={false}': <MvAppBar title={title} leading={back} centerTitle={false} />,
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

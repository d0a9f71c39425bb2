import { pick } from '@/core/l10n/pick';
import type { CatalogueEntry } from '@/uikit/catalogue/catalogue-entry';
import { CommonAgreementRow } from '../../agreements/common-agreement-row';
import { MainActBar } from '../main-act-bar';

const nothing = () => {};

export const entry: CatalogueEntry = {
  title: 'MainActBar',
  sections: () => {
    const act = { label: pick('提交认证', 'Submit'), onPressed: nothing };
    return [
      {
        title: 'at the foot of a page',
        cases: {
          enabled: <MainActBar {...act} />,
          disabled: <MainActBar {...act} disabled />,
          loading: <MainActBar {...act} loading />,
          'with what is agreed to': (
            <MainActBar {...act}>
              <CommonAgreementRow
                value
                onChanged={nothing}
                leadingText={pick('我已阅读并同意', 'I have read and agree to')}
                items={[
                  { text: pick('《个人实名认证协议》', 'Personal Verification Agreement'), onTap: nothing },
                ]}
              />
            </MainActBar>
          ),
        },
      },
    ];
  },
};

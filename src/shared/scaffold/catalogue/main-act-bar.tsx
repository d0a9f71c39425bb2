/*
 * Shows the bar in the catalogue in its enabled, disabled and loading states and with an agreement
 * above the button. One set of props is spread into each case, so they differ only in what is
 * being shown.
 */
import { pick } from '@/core/l10n/pick';
import type { CatalogueEntry } from '@/uikit/catalogue/catalogue-entry';
import { agreementDocuments } from '../../agreements/agreement-document';
import { DocumentAgreementRow } from '../../agreements/document-agreement-row';
import { MainActBar } from '../main-act-bar';

/**
 * The cases are for looking at, so taps do nothing.
 */
const nothing = () => {};

export const entry: CatalogueEntry = {
  title: 'MainActBar',
  // A function, so `pick` runs when the sections are asked for and not on import.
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
              <DocumentAgreementRow
                documents={[agreementDocuments.personalRealName]}
                value
                onChanged={nothing}
              />
            </MainActBar>
          ),
        },
      },
    ];
  },
};

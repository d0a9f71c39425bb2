/*
 * Takes one bank account through its life, from submitting and listing it to making it the default
 * and deleting it, and then tries the reading of photos. The rows have to run in the order in
 * which they stand: the list gives the id that the later ones need.
 */
import { afterAll, beforeAll } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { bigId, type Rows, some, testRows, text } from '../../test-rows';
import { people } from '../../world/people/people';

let service: RunningService;
let app: TestApp;
// The first person of the world is the caller in every row.
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  const [me = ''] = service.world.get(people).keys();
  app = testApp(service, me);
});
afterAll(() => service.stop());

/** What one row answered, for those that come after it. */
const said: Record<string, unknown> = {};

const rows: Rows = {
  'settlementAuth.getBankList': [
    () => app.settlementAuth.getBankList(),
    some({ dictCode: 'B001', dictLabel: '云桥银行' }),
  ],
  'settlementAuth.submitSettlementAuth': [
    () =>
      app.settlementAuth.submitSettlementAuth({
        auditType: 3,
        enterpriseName: '林女士',
        accountNo: '6200123412341234',
        bankBranchName: '',
        bankCode: 'B001',
      }),
    null,
  ],
  'settlementAuth.getSettlementAuthList': [
    async () => {
      const page = await app.settlementAuth.getSettlementAuthList();
      // The id is made by the service, so it can only be learned from the answer.
      said.account = page.records[0]?.authId;
      return page;
    },
    { records: [{ authId: bigId, status: 0, taxpayerNo: null, isDefault: 0 }] },
  ],
  'settlementAuth.setDefaultAccount': [
    () => {
      // The new account has status 0 until somebody has looked at it. The verification must be
      // over before the account is made the default, hence the `then`; it is a plain `fetch`
      // because it is an endpoint for development.
      const verified = fetch(`${service.addresses.api}/dev/settlement-accounts/verify`, { method: 'POST' });
      return verified.then(() => app.settlementAuth.setDefaultAccount({ authId: said.account as string }));
    },
    null,
  ],
  'settlementAuth.deleteAccount': [
    () => app.settlementAuth.deleteAccount({ authId: said.account as string }),
    null,
  ],
  'ocr.recognize': [() => app.ocr.recognize({ imageType: 'OTHER', imageUrl: '/a.jpg' }), { name: null }],
  'ocr.recognizeIdCardFront': [() => app.ocr.recognizeIdCardFront({ imageUrl: '/a.jpg' }), { idNum: text }],
  'ocr.recognizeBankCard': [() => app.ocr.recognizeBankCard({ imageUrl: '/a.jpg' }), { cardNo: text }],
  'ocr.recognizeBusinessLicense': [
    () => app.ocr.recognizeBusinessLicense({ imageUrl: '/a.jpg' }),
    { enterpriseName: text },
  ],
};

testRows(rows, () => app);

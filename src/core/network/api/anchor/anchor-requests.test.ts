/*
 * Compares the requests that two endpoints build with the expected method, path and JSON body.
 * Optional fields given as empty strings must vanish from the body, while a null enterpriseName
 * and the fixed null isDefault must stay in it.
 */
import { container, testRequests } from '../test-requests';
import { ocrApiProvider } from './ocr-api';
import { settlementAuthApiProvider } from './settlement-auth-api';

testRequests([
  [
    () =>
      container.read(settlementAuthApiProvider).submitSettlementAuth({
        auditType: 3,
        enterpriseName: null,
        taxpayerNo: '',
        accountNo: '62',
        bankBranchName: '',
        accountFileUrl: '/a',
      }),
    'POST /p/user/settlementAuth/submit {"auditType":3,"enterpriseName":null,"accountNo":"62","accountFileUrl":"/a","isDefault":null}',
  ],
  [
    () => container.read(ocrApiProvider).recognizeBankCard({ imageUrl: '' }),
    'POST /p/ocr/recognize {"imageType":"BANK_CARD"}',
  ],
]);

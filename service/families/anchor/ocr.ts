import { type Family, post } from '../../endpoint';

/** What the service reads from a photo, whatever is on it. The numbers belong to nobody: no such region, no such bank. */
const documents: Record<string, object> = {
  ID_CARD_FRONT: {
    name: '林小满',
    idNum: '990101200003070029',
    sex: '女',
    nation: '汉',
    birth: '2000-03-07',
    address: '晚风市南巷区梧桐路18号',
    cardSide: 'FRONT',
  },
  BANK_CARD: { cardNo: '6200998877665544339', bankInfo: '云桥银行(B001)', cardType: '借记卡' },
  BUSINESS_LICENSE: {
    enterpriseName: '晚风市小满手作有限公司',
    creditCode: '99990100MA0000001X',
    legalPerson: '林小满',
    regNum: '990100000000001',
    type: '有限责任公司',
    address: '晚风市南巷区梧桐路18号',
    businessScope: '手工艺品设计与销售',
  },
};

export const ocr: Family = {
  endpoints: [
    post('/p/ocr/recognize', 'user', ({ body }) =>
      body.string('imageUrl') ? (documents[body.string('imageType')] ?? null) : null,
    ),
  ],
};

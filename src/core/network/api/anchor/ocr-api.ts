/*
 * Sends the address of an uploaded photo to one endpoint and reads the fields recognised on it.
 * The calls share one builder and differ just in where imageType comes from: recognize takes it
 * from the caller, the others fix it.
 */
import { type RecordOf, record, strictText } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, post } from '../endpoint';

/** What could be read from a photo of a document; which fields there are depends on its kind. */
export const OcrResultDto = record({
  name: strictText,
  idNum: strictText,
  sex: strictText,
  nation: strictText,
  birth: strictText,
  address: strictText,
  authority: strictText,
  validDate: strictText,
  dueDate: strictText,
  cardSide: strictText,
  cardNo: strictText,
  bankInfo: strictText,
  cardType: strictText,
  enterpriseName: strictText,
  creditCode: strictText,
  legalPerson: strictText,
  regNum: strictText,
  type: strictText,
  businessScope: strictText,
});
export type OcrResultDto = RecordOf<typeof OcrResultDto>;

/** The photo has been uploaded before. */
const recognized = <Ask extends { imageUrl: string }>(imageType: (ask: Ask) => string) =>
  post('/p/ocr/recognize', {
    // An empty imageUrl becomes undefined and so drops out of the JSON, which leaves
    // {"imageType":"BANK_CARD"} for a bank card.
    body: (ask: Ask) => ({ imageType: imageType(ask), imageUrl: ask.imageUrl || undefined }),
    read: OcrResultDto.fromJson,
    // An answer without data gives a record read from no fields at all, so callers have an
    // OcrResultDto to look at here too.
    empty: () => OcrResultDto.fromJson({}),
  });

const rows = {
  recognize: recognized(({ imageType }: { imageType: string; imageUrl: string }) => imageType),
  recognizeIdCardFront: recognized(() => 'ID_CARD_FRONT'),
  recognizeBankCard: recognized(() => 'BANK_CARD'),
  recognizeBusinessLicense: recognized(() => 'BUSINESS_LICENSE'),
};

export type OcrApi = ApiOf<typeof rows>;

export const ocrApiProvider = provide('ocrApiProvider', (ref): OcrApi => apiOf(ref, rows), { keep: 'app' });

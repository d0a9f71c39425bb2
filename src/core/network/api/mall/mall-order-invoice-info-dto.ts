import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { id, int, type RecordOf, record, text, trimmed } from '../../../json/record';

const PATH_KEYS = ['filePath', 'fileUrl', 'invoiceFilePath', 'invoiceUrl', 'url'];
const FILE_KEYS = ['attachFile', 'file', 'fileInfo', 'fileDto'];
const PATH_KEYS_OF_FILE = ['filePath', 'fileUrl', 'url', 'path'];

export const MallOrderInvoiceInfoDto = record({
  orderInvoiceId: text,
  orderNumber: text,
  headerName: text,
  /** 1 asked for, 2 issued, 3 failed, 4 revoked. */
  invoiceState: int,
  shopName: text,
  orderStatus: int,
  uploadTime: text,
  userId: id,
  invoiceContext: int,
  applicationTime: text,
  invoiceType: int,
  /** 1 a company's, 2 a person's. */
  headerType: int,
  invoiceTaxNumber: text,
  shopId: text,
  email: text,
  fileId: text,
  filePath: (_, json) => filePathIn(json),
  stationId: id,
});
export type MallOrderInvoiceInfoDto = RecordOf<typeof MallOrderInvoiceInfoDto>;

function filePathIn(invoice: JsonObject): string {
  const file = firstOf(invoice, FILE_KEYS);
  const fileId = trimmed(invoice.fileId);
  return (
    trimmed(firstOf(invoice, PATH_KEYS)) ||
    (isJsonObject(file) && trimmed(firstOf(file, PATH_KEYS_OF_FILE))) ||
    (/^(\/|https?:\/\/)/.test(fileId) ? fileId : '')
  );
}

function firstOf(json: JsonObject, keys: readonly string[]): unknown {
  return keys.map((key) => json[key]).find((value) => value != null);
}

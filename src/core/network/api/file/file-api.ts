import { jsonParseString } from '../../../json/json-readers';
import { type RecordOf, record, textOrNull } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get, put } from '../endpoint';

/** A place in the storage: where the file goes, and what it will be called by. */
export const PreSignedUpload = record({
  preSignUrl: textOrNull,
  filePath: textOrNull,
  /** Whatever the service names the file by; it goes back as it came. */
  fileId: (value: unknown) => value ?? null,
});
export type PreSignedUpload = RecordOf<typeof PreSignedUpload>;

interface StoredFile extends Pick<PreSignedUpload, 'fileId'> {
  readonly filePath: string;
  /** In bytes. */
  readonly fileSize: number;
}

/** The service's side of an upload. The file itself goes to the storage. */
const rows = {
  getPreSignUrl: get('/p/file/getPreSignUrl', {
    query: ({ fileName, isImFile }: { fileName: string; isImFile: boolean }) => ({ fileName, isImFile }),
    read: PreSignedUpload.fromJson,
    empty: () => PreSignedUpload.fromJson({}),
  }),
  uploadSuccess: put('/p/file/uploadSuccess', {
    body: ({ filePath, fileId, fileSize }: StoredFile) => [{ filePath, fileId, fileSize }],
    digitsIfWhole: ['fileId'],
  }),
  /** Where a file is that the service knows by its id; null when it knows none. */
  getFilePathById: get('/p/file/get_file_by_id', {
    skipIf: ({ fileId }: { fileId: string }) => fileId.trim() === '',
    query: ({ fileId }: { fileId: string }) => ({ fileId: withoutZeros(fileId.trim()) }),
    read: (data) => {
      const { filePath, fileUrl, url } = Object(data) as Record<string, unknown>;
      return jsonParseString(filePath ?? fileUrl ?? url).trim() || null;
    },
  }),
};

/** The id as the number that it is, if it is one. */
function withoutZeros(id: string): string {
  const [, sign, digits] = /^([+-]?)(\d+|0x[\da-f]+)$/i.exec(id) ?? [];
  return digits ? `${sign === '-' ? '-' : ''}${BigInt(digits)}` : id;
}

export type FileApi = ApiOf<typeof rows>;

export const fileApiProvider = provide('fileApiProvider', (ref): FileApi => apiOf(ref, rows), {
  keep: 'app',
});

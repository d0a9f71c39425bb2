import { Log } from '@/core/log/log';
import { type OcrResultDto, ocrApiProvider } from '@/core/network/api/anchor/ocr-api';
import { provide, type Ref } from '@/core/state/provider';
import type { LocalFile } from '@/shared/files/local-file';
import { uploadServiceProvider } from '@/shared/files/upload-service';

const kinds = {
  idCard: { fileName: 'id_card_front.jpg', imageType: 'ID_CARD_FRONT', log: 'ID card front' },
  bankCard: { fileName: 'bank_card.jpg', imageType: 'BANK_CARD', log: 'bank card' },
  businessLicense: {
    fileName: 'business_license.jpg',
    imageType: 'BUSINESS_LICENSE',
    log: 'business license',
  },
} as const;

export type DocumentKind = keyof typeof kinds;

/** Whoever reads the log needs neither names nor numbers. */
const hidden = (text: string | null) => (text ? `****${text.slice(-1)}` : 'nothing');

/** Reads photos of documents. Answers null where there was nothing to read. */
function documentRecognition(ref: Ref) {
  const ocr = ref.handle(ocrApiProvider);
  const storage = ref.handle(uploadServiceProvider);
  return {
    async recognize(kind: DocumentKind, photo: LocalFile): Promise<OcrResultDto | null> {
      const { fileName, imageType, log } = kinds[kind];
      try {
        const imageUrl = await storage.uploadImage(photo, { fileName });
        if (!imageUrl) throw new Error('Failed to upload image');
        const found = await ocr.recognize({ imageType, imageUrl });
        const { name, idNum, cardNo, enterpriseName } = found;
        Log.i(`OCR ${log} recognition success: ${hidden(name ?? cardNo ?? enterpriseName)}`);
        return [name, idNum, cardNo, enterpriseName].every((text) => text === null) ? null : found;
      } catch (error) {
        Log.e(`OCR ${log} recognition failed`, error);
        throw error;
      }
    },
  };
}

export const ocrProvider = provide('ocrProviderProvider', documentRecognition, { keep: 'app' });

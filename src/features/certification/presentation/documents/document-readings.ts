import { Generations } from '@/core/async/generations';
import { pick } from '@/core/l10n/pick';
import type { OcrResultDto } from '@/core/network/api/anchor/ocr-api';
import type { ScreenContext } from '@/router/screen-context';
import type { LocalFile } from '@/shared/files/local-file';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { type DocumentKind, ocrProvider } from '../../data/document-recognition';

/** What can be read from a photo, so that nobody has to type it. */
export interface ReadableDocument {
  readonly kind: DocumentKind;
  /** The fields, and what of the document goes into each. What somebody types while it is being read stays. */
  readonly texts: readonly (readonly [TextEditingController, keyof OcrResultDto])[];
  /** For what isn't typed. */
  readonly fill?: (found: OcrResultDto) => void;
  /** Said when it has been read. */
  readonly done: string;
}

/** Reads photos for a form. Only the newest one fills it, and none does once the form has gone. */
export class DocumentReadings {
  private readonly readings = new Generations();

  constructor(private readonly screen: ScreenContext) {}

  async read(photo: LocalFile, { kind, texts, fill, done }: ReadableDocument): Promise<void> {
    const { screen } = this;
    const reading = this.readings.next();
    const before = texts.map(([field]) => field.text);
    // The outcome takes the place of the first word, which may still be shown.
    const say = (message: string, type: 'info' | 'success' = 'info') =>
      MvToast.show(screen, message, { type, dedupeKey: `document:${kind}`, replace: true });
    say(pick('正在识别中...', 'Recognizing...'));
    const found = await screen.container
      .read(ocrProvider)
      .recognize(kind, photo)
      .catch(() => null);
    if (!reading.isCurrent || !screen.isShown) return;
    if (!found) return say(pick('识别失败，请重试', 'Recognition failed, please try again'));
    for (const [at, [field, part]] of texts.entries()) {
      const text = found[part];
      if (text && field.text === before[at]) field.text = text;
    }
    fill?.(found);
    say(done, 'success');
  }

  end(): void {
    this.readings.end();
  }
}

import { useEffect, useRef, useState } from 'react';
import { Generations } from '@/core/async/generations';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { OcrResultDto } from '@/core/network/api/anchor/ocr-api';
import { useScreen } from '@/router/use-screen';
import { type ChoosePhotoOptions, choosePhoto } from '@/shared/album/choose-photo';
import type { LocalFile } from '@/shared/files/local-file';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { type DocumentKind, ocrProvider } from '../../data/document-recognition';

export interface DocumentPhoto extends ChoosePhotoOptions {
  readonly take: (photo: LocalFile) => void;
  /** What can be read from it, so that nobody has to type it. */
  readonly reads?: {
    readonly kind: DocumentKind;
    readonly fill: (found: OcrResultDto) => void;
    /** Said when it has been read. */
    readonly done: string;
  };
}

/** Lets the user photograph a document for a form. Of several photos only the newest fills the form. */
export function useDocumentPhoto(document: DocumentPhoto): () => Promise<void> {
  const screen = useScreen();
  const newest = useRef(document);
  newest.current = document;
  const [readings] = useState(() => new Generations());
  useEffect(() => () => readings.end(), [readings]);

  const read = async (photo: LocalFile) => {
    const kind = newest.current.reads?.kind;
    if (!kind) return;
    const reading = readings.next();
    // The outcome takes the place of the first word, which may still be shown.
    const say = (message: string, type?: 'success') =>
      MvToast.show(screen, message, { type: type ?? 'info', dedupeKey: `document:${kind}`, replace: true });
    say(pick('正在识别中...', 'Recognizing...'));
    const found = await screen.container
      .read(ocrProvider)
      .recognize(kind, photo)
      .catch(() => null);
    if (!reading.isCurrent || !screen.isShown) return;
    if (!found) return say(pick('识别失败，请重试', 'Recognition failed, please try again'));
    newest.current.reads?.fill(found);
    say(newest.current.reads?.done ?? '', 'success');
  };

  return async () => {
    const photo = await choosePhoto(screen, newest.current).catch((error) => {
      Log.e('Failed to pick image', error);
      return null;
    });
    if (!photo) return;
    newest.current.take(photo);
    await read(photo);
  };
}

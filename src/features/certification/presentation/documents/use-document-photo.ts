/*
 * Lets the user choose a photo, hands it to the form, and then has it read if the form asked for
 * that.
 */
import { useEffect, useRef, useState } from 'react';
import { Log } from '@/core/log/log';
import { useScreen } from '@/router/use-screen';
import { type ChoosePhotoOptions, choosePhoto } from '@/shared/album/choose-photo';
import type { LocalFile } from '@/shared/files/local-file';
import { DocumentReadings, type ReadableDocument } from './document-readings';

export interface DocumentPhoto extends ChoosePhotoOptions {
  readonly take: (photo: LocalFile) => void;
  readonly reads?: ReadableDocument;
}

/** Lets the user photograph a document for a form. */
export function useDocumentPhoto(document: DocumentPhoto): () => Promise<void> {
  const screen = useScreen();
  const newest = useRef(document);
  // Renewed on each render, so a call that began earlier still uses the latest callbacks and
  // fields.
  newest.current = document;
  const [readings] = useState(() => new DocumentReadings(screen));
  useEffect(() => () => readings.end(), [readings]);

  return async () => {
    const photo = await choosePhoto(screen, newest.current).catch((error) => {
      Log.e('Failed to pick image', error);
      return null;
    });
    if (!photo) return;
    // Looked up again after the wait, since the form may have rendered anew while the user was
    // choosing.
    const { take, reads } = newest.current;
    take(photo);
    if (reads) await readings.read(photo, reads);
  };
}

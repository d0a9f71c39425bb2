import { useEffect, useRef, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useScreen } from '@/router/use-screen';
import { chooseFile } from '@/shared/files/choose-file';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { talentVideoExtensions, talentVideoFault } from '../../domain/talent-video';

export interface TalentVideo {
  readonly name: string;
  /** Where the storage has it. */
  readonly path: string;
}

/** The film of an application: chosen, and stored at once while the rest of the form is filled in. */
export function useTalentVideo() {
  const screen = useScreen();
  const [video, setVideo] = useState<TalentVideo | null>(null);
  /** How much of the next one has arrived, up to 1. */
  const [progress, setProgress] = useState<number | null>(null);
  const upload = useRef<AbortController | null>(null);
  useEffect(() => () => upload.current?.abort(), []);

  const [, choose] = useOneAtATime(async () => {
    try {
      const file = await chooseFile(screen, talentVideoExtensions);
      if (!file || !screen.isShown) return;
      const { name } = file;
      const fault = talentVideoFault({ name, size: (await file.blob()).size });
      if (fault) return MvToast.show(screen, fault);
      setProgress(0);
      const storage = screen.container.read(uploadServiceProvider);
      upload.current = new AbortController();
      const { signal } = upload.current;
      const path = await storage.uploadFile(file, { onProgress: setProgress, signal });
      if (!screen.isShown) return;
      setVideo({ name, path });
      MvToast.show(screen, pick('视频上传成功', 'Video uploaded successfully'), { type: 'success' });
    } catch (error) {
      // The one that was stored before stays.
      if (!screen.isShown) return;
      Log.e('Failed to upload video', error);
      const message = pick('视频上传失败，请重试', 'Video upload failed. Please try again');
      MvToast.show(screen, message, { type: 'error' });
    } finally {
      setProgress(null);
    }
  });
  return { video, progress, choose };
}

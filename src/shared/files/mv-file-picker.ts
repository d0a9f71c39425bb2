/*
 * Takes files from the album or the host's file picker and uploads them one by one under the
 * loading state. Both ways in end in `uploadAll`, which gets from them how to name a file and what
 * to log when it is empty or fails. It returns the files that arrived, so one bad file doesn't
 * cost the others. Errors from picking are caught and logged as well; the gallery path reports
 * them as a status, the other as an empty list.
 */
import { clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { MvAssetPicker } from '../album/mv-asset-picker';
import { ensureCommunityLogin } from '../community/ensure-community-login';
import { whileLoading } from '../loading/global-loading';
import { chooseFiles } from './choose-file';
import { baseName, type LocalFile } from './local-file';
import { uploadServiceProvider } from './upload-service';

export interface MvUploadedFile {
  /** Where the storage has it. */
  readonly filePath: string;
  /** What it was uploaded as. */
  readonly fileName: string;
  /** In bytes. */
  readonly size: number;
}

export type MvGalleryUploadStatus = 'success' | 'cancelled' | 'failed';

export interface MvGalleryUploadResult {
  readonly status: MvGalleryUploadStatus;
  /** Those that arrived, in the order in which they were picked. */
  readonly files: readonly MvUploadedFile[];
  /**
   * True only for a success with at least one file.
   */
  readonly isSuccess: boolean;
}

const result = (
  status: MvGalleryUploadStatus,
  files: readonly MvUploadedFile[] = [],
): MvGalleryUploadResult => ({ status, files, isSuccess: status === 'success' && files.length > 0 });

/**
 * Brings several files of the user's into the storage, one after the other. What fails is logged and left out. A guest signs
 * in first.
 */
export const MvFilePicker = {
  async pickGalleryImagesAndUpload(screen: ScreenContext, maxCount: number): Promise<MvGalleryUploadResult> {
    // A count below 1 ends before the login is asked for, and a guest who doesn't sign in counts
    // as cancelled.
    if (maxCount < 1 || !(await ensureCommunityLogin(screen))) return result('cancelled');
    try {
      const { cancelled, files } = await MvAssetPicker.pickImages(screen, maxCount);
      if (cancelled) return result('cancelled');
      // No files without a cancel means that the picker came to nothing, which is a failure and
      // not the user's choice.
      if (files.length === 0) return result('failed');
      // The user may have left the screen while picking; nothing is sent then.
      if (!screen.isShown) return result('cancelled');
      const uploaded = await uploadAll(screen, files, {
        nameOf: pickedImageName,
        empty: (file) => `MvAssetPicker returned empty bytes for ${baseName(file.path)}`,
        failed: (file) => `Failed to upload gallery image ${baseName(file.path)}`,
      });
      // One file that arrived is enough for success, so callers who need them all must compare the
      // counts.
      return uploaded.length > 0 ? result('success', uploaded) : result('failed');
    } catch (error) {
      Log.e('Failed to pick and upload gallery images', error);
      return result('failed');
    }
  },

  /** `extensions` without their dots. */
  async pickMultipleAndUpload(
    screen: ScreenContext,
    extensions: readonly string[],
    maxCount: number,
  ): Promise<readonly MvUploadedFile[]> {
    try {
      const files = await chooseFiles(screen, extensions);
      if (files.length === 0 || !screen.isShown) return [];
      // `chooseFiles` knows no limit, so what goes beyond `maxCount` is dropped here, from the
      // end.
      return await uploadAll(screen, files.slice(0, maxCount), {
        nameOf: ({ name }) => name,
        empty: ({ name }) => `The file picker returned empty bytes for ${name}`,
        failed: ({ name }) => `Failed to upload file ${name}`,
      });
    } catch (error) {
      Log.e('Failed to pick and upload files', error);
      return [];
    }
  },
};

interface Words {
  readonly nameOf: (file: LocalFile) => string;
  /** What the log says of a file without content, and of one that didn't arrive. */
  readonly empty: (file: LocalFile) => string;
  readonly failed: (file: LocalFile) => string;
}

function uploadAll(
  screen: ScreenContext,
  files: readonly LocalFile[],
  { nameOf, empty, failed }: Words,
): Promise<readonly MvUploadedFile[]> {
  return whileLoading(screen, async () => {
    const service = screen.container.read(uploadServiceProvider);
    const uploaded: MvUploadedFile[] = [];
    // One at a time, which keeps the result in the order of the files.
    for (const file of files) {
      // Stands inside the loop, so that an error costs this file alone and the next one is still
      // tried.
      try {
        const { size } = await file.blob();
        if (size === 0) {
          Log.w(empty(file));
          continue;
        }
        // Asked for once: a made-up name contains the time, and a second call could record another
        // name than the one that was sent.
        const fileName = nameOf(file);
        uploaded.push({ filePath: await service.uploadFile(file, { fileName }), fileName, size });
      } catch (error) {
        Log.e(failed(file), error);
      }
    }
    return uploaded;
  });
}

function pickedImageName({ name, path }: LocalFile): string {
  // The first text with a dot wins, the name before the path: name 'photo' with path '/tmp/x.png'
  // gives 'x.png'. When neither has one, the time makes up a name, with jpg as its ending.
  const named = [name, baseName(path)].map((text) => text.trim()).find((text) => text.includes('.'));
  return named ?? `invoice_${clock.now()}.jpg`;
}

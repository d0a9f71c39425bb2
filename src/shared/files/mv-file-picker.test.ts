// @vitest-environment happy-dom

import { afterEach, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '../account/current-user-id';
import { MvAssetPicker } from '../album/mv-asset-picker';
import { globalLoadingProvider } from '../loading/global-loading';
import { openTestStack } from '../navigation/open-test-stack';
import { fileOf, type LocalFile } from './local-file';
import { MvFilePicker } from './mv-file-picker';
import { MvImageUploader } from './mv-image-uploader';
import { type UploadService, uploadServiceProvider } from './upload-service';

// The picker is a shared object, so a spy left on it would reach into the next test.
afterEach(() => vi.restoreAllMocks());

/**
 * Sets up a stack in which the album answers at once with these files and uploads go to the given
 * service. The service may be partial: a test supplies just the method it expects to be called.
 */
function phone(files: readonly LocalFile[], service: Partial<UploadService>) {
  vi.spyOn(MvAssetPicker, 'pickImages').mockResolvedValue({ cancelled: false, files });
  const { stack } = openTestStack('/mall', [
    override(uploadServiceProvider, () => service as UploadService),
    override(currentUserIdProvider, () => '1'),
  ]);
  // A second screen on top of the first, so that a test can leave it with back.
  void stack.push('/mine/wallet');
  const screen = stack.view.top?.screen as NonNullable<typeof stack.view.top>['screen'];
  return { stack, screen, isLoading: () => stack.container.read(globalLoadingProvider) };
}

it('what can’t be sent holds up nothing else', async () => {
  const files = [
    fileOf('a.jpg', new Blob(['a'])),
    fileOf('empty.jpg', new Blob()),
    fileOf('bad.jpg', new Blob(['b'])),
    fileOf('c', new Blob(['cc'])),
  ];
  const { screen, isLoading } = phone(files, {
    async uploadFile(_, { fileName = '' } = {}) {
      // A failure here would be caught by the upload loop like a refused file, and would show as a
      // missing entry in the list below.
      expect(isLoading()).toBe(true);
      if (fileName === 'bad.jpg') throw new Error('refused');
      return `/${fileName.length}`;
    },
  });
  const { isSuccess, files: sent } = await MvFilePicker.pickGalleryImagesAndUpload(screen, 9);
  expect(isSuccess).toBe(true);
  // Two of four arrive, in their picked order. 'a.jpg' has five characters, hence '/5'. 'c' has no
  // dot in its name or path, so it gets a made-up name with the time in it. The empty file is
  // skipped and the refused one logged.
  expect(sent).toEqual([
    { filePath: '/5', fileName: 'a.jpg', size: 1 },
    { filePath: expect.any(String), fileName: expect.stringMatching(/^invoice_\d+\.jpg$/), size: 2 },
  ]);
  expect(isLoading()).toBe(false);
});

it('an upload whose screen is left blocks nobody, and still ends', async () => {
  // Keeps the upload open until the test resolves it, so the screen can be left in the middle.
  const sending = deferred<string>();
  const { stack, screen, isLoading } = phone([fileOf('a.jpg', new Blob(['a']))], {
    uploadFile: () => sending.promise,
  });
  const upload = MvFilePicker.pickGalleryImagesAndUpload(screen, 1);
  // Polled, because the login check and the picking are awaited before loading begins.
  await expect.poll(isLoading).toBe(true);
  await stack.back();
  expect(isLoading()).toBe(false);
  sending.resolve('/a');
  // Whether the screen is shown is asked before the upload, not after it, so the file still
  // counts.
  expect((await upload).files).toHaveLength(1);
});

it('a picture without content is not sent', async () => {
  const uploadImage = vi.fn(async () => '/a');
  const { screen } = phone([fileOf('a.jpg', new Blob())], { uploadImage });
  const options = { galleryOnly: true, skipCrop: true };
  // The uploader throws on a size of 0 before it reaches the service, and its own catch turns that
  // into null.
  expect(await MvImageUploader.pickCropAndUpload(screen, options)).toBeNull();
  expect(uploadImage).not.toHaveBeenCalled();
});

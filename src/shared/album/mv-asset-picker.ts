/*
 * Takes the user from a tap to files on the device: it asks the host for access to the album,
 * shows the picker page on a new visit, and exports what was chosen. The page answers with album
 * assets, which become local files one by one under the loading indicator. Choosing a single
 * picture is the same path with a maximum of one. Errors on the way are caught in one place and
 * come out as a cancelled pick.
 */
import { createElement } from 'react';
import { Log } from '@/core/log/log';
import { type AlbumAsset, albumChannel } from '@/host/channels/album';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import type { ScreenContext } from '@/router/screen-context';
import { chooseOnce } from '../files/choose-once';
import { baseName, type LocalFile, localFile } from '../files/local-file';
import { mimeTypeOf } from '../files/mime-type';
import { whileLoading } from '../loading/global-loading';
import { AlbumVisit } from './album-visit';

/**
 * `cancelled: false` doesn't promise a file: when none of the chosen pictures can be exported,
 * `files` is empty all the same.
 */
export interface MvAssetPickOutcome {
  /** Nothing was picked, for whatever reason. */
  readonly cancelled: boolean;
  /** In the order in which they were chosen. */
  readonly files: readonly LocalFile[];
}

const CANCELLED: MvAssetPickOutcome = { cancelled: true, files: [] };

/** Lets the user choose pictures from the device's albums. It never fails: what goes wrong is logged. */
export const MvAssetPicker = {
  async pickImages(screen: ScreenContext, maxAssets: number): Promise<MvAssetPickOutcome> {
    if (maxAssets <= 0 || !screen.isShown) return CANCELLED;
    try {
      const chosen = await chooseOnce(screen, () => letChoose(screen, maxAssets));
      // Covers both a page left without an answer and one that answers with an empty list.
      if (!chosen?.length) return CANCELLED;
      const files = await whileLoading(screen, () => exportAll(screen, chosen), { isOftenShort: true });
      return { cancelled: false, files };
    } catch (error) {
      Log.e('MvAssetPicker.pickImages failed', error);
      return CANCELLED;
    }
  },

  async pickSingleImage(screen: ScreenContext): Promise<LocalFile | null> {
    const { files } = await MvAssetPicker.pickImages(screen, 1);
    return files[0] ?? null;
  },
};

async function letChoose(
  screen: ScreenContext,
  maxAssets: number,
): Promise<readonly AlbumAsset[] | undefined> {
  const bridge = screen.container.read(hostBridgeProvider);
  const { access, canAdd } = await bridge.invoke(albumChannel, 'requestAccess');
  // With `limited` access the user still gets the page, for the pictures they have let the app
  // see.
  if (access !== 'authorized' && access !== 'limited') {
    Log.w(`MvAssetPicker: permission unavailable (${access}), abort pick`);
    return;
  }
  const visit = new AlbumVisit(bridge, maxAssets, access, canAdd);
  // The page's code is fetched on first use, side by side with the visit's start. The screen may
  // be gone by the time both are done, so it is checked again before pushing.
  const [{ AssetPickerPage }] = await Promise.all([import('./asset-picker-page'), visit.begin()]);
  if (!screen.isShown) return;
  return screen.navigator.pushPage<readonly AlbumAsset[]>(() => createElement(AssetPickerPage, { visit }));
}

async function exportAll(
  { container }: ScreenContext,
  assets: readonly AlbumAsset[],
): Promise<readonly LocalFile[]> {
  const bridge = container.read(hostBridgeProvider);
  const files: LocalFile[] = [];
  // One after another, so the files keep the order of choosing. A picture without a file is
  // skipped, while an export that throws ends the whole pick.
  for (const asset of assets) {
    const path = await resolveExportFile(bridge, asset);
    if (path === null) Log.w(`MvAssetPicker: asset ${asset.id} has no local file, skipped`);
    else {
      const [name, mime] = [resolveFileName(path, asset), resolveMimeType(path, asset)];
      files.push(localFile(container, { name, mime, path }));
    }
  }
  return files;
}

/**
 * The original is asked for only when the first export gives null.
 */
async function resolveExportFile(bridge: HostBridge, { id }: AlbumAsset): Promise<string | null> {
  const path =
    (await bridge.invoke(albumChannel, 'export', { asset: id, origin: false })) ??
    (await bridge.invoke(albumChannel, 'export', { asset: id, origin: true }));
  if (path === null) Log.w(`MvAssetPicker: no export file for asset ${id}`);
  return path;
}

/** The album names the type of the original, which the exported file may no longer have. */
export function resolveMimeType(path: string, { mimeType }: Pick<AlbumAsset, 'mimeType'>): string | null {
  const byName = mimeTypeOf(path);
  const reported = mimeType?.trim();
  if (!reported) return byName;
  // An `image/heic` original exported as `b.jpg` is `image/jpeg`; exported as `b.heic` it keeps
  // the reported type.
  const isConverted = /hei[cf]/.test(reported) && (byName === 'image/png' || byName === 'image/jpeg');
  return isConverted ? byName : reported;
}

export function resolveFileName(path: string, { id, title }: Pick<AlbumAsset, 'id' | 'title'>): string {
  const named = [baseName(path), title ?? ''].map((name) => name.trim()).find((name) => name.includes('.'));
  return named ?? `image_${id}.jpg`;
}

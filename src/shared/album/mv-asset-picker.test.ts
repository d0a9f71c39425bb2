// @vitest-environment happy-dom

import { beforeAll, describe, expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { type AlbumAccess, type AlbumAsset, albumChannel } from '@/host/channels/album';
import { HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { openTestStack } from '../navigation/open-test-stack';
import { localizedPathName } from './localized-path-name';
import { MvAssetPicker, resolveFileName, resolveMimeType } from './mv-asset-picker';

const asset = (id: string, title: string | null = null, mimeType: string | null = null): AlbumAsset => ({
  id,
  title,
  mimeType,
  thumbnail: '',
  picture: '',
});

// The picker fetches its page with the first visit.
beforeAll(() => import('./asset-picker-page'));

/** A screen on a device whose album has what is in `files`, each picture by its id; null for one that is elsewhere. */
function device(files: Readonly<Record<string, string | null>>, access: AlbumAccess = 'authorized') {
  // The methods called on the host, in order, so that a test can show that it was never asked.
  const asked: string[] = [];
  const bridge = new HostBridge({
    listen() {},
    async call(channel, method, argument) {
      asked.push(method);
      expect(channel).toBe(albumChannel.name);
      // `Object` turns a missing argument into an empty object, so calls without one, such as
      // `requestAccess`, can be taken apart too.
      const { asset: id, origin } = Object(argument);
      return {
        requestAccess: { access, canAdd: false },
        albums: [{ id: 'all', name: '', isAll: true }],
        assets: [],
        // Of the second picture only the original can be had.
        export: id === '2' && !origin ? null : files[id],
      }[method];
    },
  });
  const { stack, screen } = openTestStack('/mall', [override(hostBridgeProvider, () => bridge)]);
  // `before` is declared below, which works because this runs only after both lines have been
  // passed.
  const isPickerOpen = () => stack.pages.length > before;
  const before = stack.pages.length;
  return { asked, stack, screen, isPickerOpen };
}

describe('MvAssetPicker', () => {
  it('hands over what was chosen, in its order, without what is not on the device', async () => {
    const { stack, screen, isPickerOpen } = device({ 1: '/tmp/a.jpg', 2: '/tmp/b', 3: null });
    // Not awaited yet: it settles only once the page has been popped, which the test does itself.
    const picking = MvAssetPicker.pickImages(screen, 9);
    await expect.poll(isPickerOpen).toBe(true);
    // Popped as 3, 2, 1. Picture 3 gives null both times and is left out; 2 gives a path only when
    // asked for its original. That path has no extension, so its name comes from the title.
    stack.pop([asset('3'), asset('2', 'b.png'), asset('1')]);
    const { cancelled, files } = await picking;
    expect(cancelled).toBe(false);
    expect(files.map(({ name, path }) => [name, path])).toEqual([
      ['b.png', '/tmp/b'],
      ['a.jpg', '/tmp/a.jpg'],
    ]);
  });

  it('opens once, however often it was tapped', async () => {
    const { stack, screen, isPickerOpen } = device({ 1: '/tmp/a.jpg' });
    const picking = MvAssetPicker.pickSingleImage(screen);
    // The second call returns null at once while the first is still open, and the first still gets
    // its picture.
    expect(await MvAssetPicker.pickSingleImage(screen)).toBeNull();
    await expect.poll(isPickerOpen).toBe(true);
    stack.pop([asset('1')]);
    expect(await picking).toMatchObject({ name: 'a.jpg' });
  });

  it('is as good as left when there is nothing to choose from, or no leave to look', async () => {
    const { asked, stack, screen, isPickerOpen } = device({});
    // A maximum of 0 returns before the host is asked for access, hence the empty `asked` below.
    expect(await MvAssetPicker.pickImages(screen, 0)).toEqual({ cancelled: true, files: [] });
    expect(asked).toEqual([]);
    const picking = MvAssetPicker.pickSingleImage(screen);
    await expect.poll(isPickerOpen).toBe(true);
    // Popping without a value is how leaving the page looks to the picker.
    stack.pop();
    expect(await picking).toBeNull();

    const closed = device({}, 'denied');
    expect((await MvAssetPicker.pickImages(closed.screen, 1)).cancelled).toBe(true);
    expect(closed.isPickerOpen()).toBe(false);
  });
});

// The reported type wins after trimming, except that a HEIC original exported as JPEG or PNG takes
// the type of the file. A blank report counts as none, and an extension without a known type then
// gives null.
it.each([
  ['/a/b.JPG', 'image/heic', 'image/jpeg'],
  ['/a/b.heic', 'image/heic', 'image/heic'],
  ['/a/b.jpg', ' image/png ', 'image/png'],
  ['/a/b.webp', null, 'image/webp'],
  ['/a/b.bin', ' ', null],
])('%s, reported as %j, is %j', (path, reported, type) =>
  expect(resolveMimeType(path, asset('1', null, reported))).toBe(type),
);

// The first name with a dot wins, the path before the title. With a dot in neither, the name is
// made from the id.
it.each([
  ['/a/b.jpg', 'c.jpg', 'b.jpg'],
  ['/a/b', ' c.jpg ', 'c.jpg'],
  ['/a/b', 'c', 'image_1.jpg'],
])('%s, titled %s, is called %s', (path, title, name) =>
  expect(resolveFileName(path, asset('1', title))).toBe(name),
);

// Case and outer spaces are ignored only for the lookup: an album that isn't known keeps its name
// untouched, spaces included. `isAll` decides before the name is looked at.
it.each([
  ['Screen Recordings', false, 'Screenshots'],
  [' favourites', false, 'Favorites'],
  [' My Trip ', false, ' My Trip '],
  ['随便', true, 'Recents'],
])('the album %j is listed as such: %s → %s', (name, isAll, shown) =>
  expect(localizedPathName({ name, isAll })).toBe(shown),
);

/*
 * Answers the album channel in a browser from one list of pictures held in memory. The list starts
 * with drawings from the asset server, and files that the user chooses are put in front of it.
 * Albums, their counts and their covers are worked out from that list at each call, so an added
 * file shows up without further bookkeeping. Only an export produces a real file, which is lent
 * out under the app's own files.
 */
import { Env } from '@/core/config/env';
import { type Album, type AlbumAccess, type AlbumAsset, albumChannel } from '../../channels/album';
import { chooseFiles } from '../choose-files';
import { lendFile } from '../own-files';
import { answering } from '../stand-in';

interface Picture extends AlbumAsset {
  readonly album: string;
  /** Those that the user has brought along. */
  readonly file?: File;
}

/** Albums by the names that a phone gives them, with what the local service draws for them. */
const samples: Readonly<Record<string, readonly string[]>> = {
  Camera: ['post/flowers', 'post/cat', 'post/food', 'post/coffee', 'post/city', 'post/stars'],
  周末看海: ['post/sea', 'post/mountains'],
  Selfies: ['avatar/woman'],
  Downloads: ['product/plush', 'product/mug', 'product/shoes'],
};
const OF_EACH = 14;
const ALL = 'all';
const PHOTO_WIDTH = 1440;
const PHOTO_QUALITY = 0.9;

/** An album of drawn pictures, to which whoever tries the app can add some of the computer's own. */
export const standIn = answering(albumChannel, ({ switches }) => {
  // One list for all the methods below; `add` changes it in place, so the others see the new
  // pictures at their next call.
  const pictures = drawnPictures();
  const inAlbum = (album: string) => pictures.filter((picture) => album === ALL || picture.album === album);

  return {
    async requestAccess() {
      await switches.settled;
      const access = switches.get<AlbumAccess>('permission.album', 'authorized');
      return { access, canAdd: true };
    },

    async add() {
      const files = await chooseFiles('image/*');
      // New files go to the front, so the first of them becomes the cover of both 'Recents' and
      // 'Downloads'.
      pictures.unshift(...files.map(ownPicture));
      return files.length > 0;
    },

    albums() {
      // A Set keeps the order of first appearance, so after an `add` 'Downloads' moves up to
      // directly behind 'Recents'.
      const names = [ALL, ...new Set(pictures.map(({ album }) => album))];
      return names.map((name): Album => {
        const held = inAlbum(name);
        return {
          id: name,
          name: name === ALL ? 'Recents' : name,
          isAll: name === ALL,
          count: held.length,
          thumbnail: held[0]?.thumbnail ?? null,
        };
      });
    },

    // A page beyond the end is short or empty: of 168 pictures, start 160 with count 20 gives 8.
    assets: ({ album, start, count }) => inAlbum(album).slice(start, start + count),

    async export({ asset }) {
      const picture = pictures.find(({ id }) => id === asset);
      if (!picture) return null;
      return lendFile(picture.file ?? (await photographed(picture)));
    },
  };
});

function drawnPictures(): Picture[] {
  const kinds = Object.entries(samples).flatMap(([album, themes]) =>
    themes.map((theme) => ({ album, theme })),
  );
  // The seed is the outer loop, so neighbours show different themes. Twelve themes with 14 seeds
  // make 168 pictures; seed 1 at position 2 is titled IMG_1014.JPG.
  return Array.from({ length: OF_EACH }, (_, seed) =>
    kinds.map(({ album, theme }, at): Picture => {
      const address = `${Env.instance.assetCdnPrefix}pictures/${theme}/album-${seed}.webp`;
      return {
        id: `${theme}/${seed}`,
        title: `IMG_${1000 + seed * kinds.length + at}.JPG`,
        mimeType: 'image/jpeg',
        thumbnail: address,
        picture: address,
        album,
      };
    }),
  ).flat();
}

function ownPicture(file: File): Picture {
  const address = URL.createObjectURL(file);
  // The part of an object URL behind its last slash is unique, so the same file chosen twice gives
  // two pictures with different ids.
  const id = address.slice(address.lastIndexOf('/') + 1);
  const mimeType = file.type || null;
  return { id, title: file.name, mimeType, thumbnail: address, picture: address, album: 'Downloads', file };
}

/** A drawing as a camera would have stored it. */
async function photographed({ title, picture }: Picture): Promise<File> {
  const image = new Image();
  // Has to be set before the address. Without it, an image from another origin would taint the
  // canvas, and convertToBlob would fail.
  image.crossOrigin = 'anonymous';
  image.src = picture;
  await image.decode();
  // Keeps the proportions: a drawing of 800 by 600 becomes 1440 by 1080.
  const height = Math.round((PHOTO_WIDTH * image.naturalHeight) / image.naturalWidth);
  const canvas = new OffscreenCanvas(PHOTO_WIDTH, height);
  canvas.getContext('2d')?.drawImage(image, 0, 0, PHOTO_WIDTH, height);
  const photo = await canvas.convertToBlob({ type: 'image/jpeg', quality: PHOTO_QUALITY });
  return new File([photo], title ?? 'photo.jpg', { type: photo.type });
}

import { channel, method } from '../channel';
import { listOf, number, oneOf, orNull, record, text, truth } from '../shapes';

const access = oneOf('authorized', 'limited', 'denied', 'permanentlyDenied', 'restricted');
export type AlbumAccess = ReturnType<typeof access>;

/** An album of the device, or all its pictures together. */
const album = record<{
  id: string;
  /** As the device calls it. */
  name: string;
  isAll: boolean;
  count: number | null;
  thumbnail: string | null;
}>({ id: text, name: text, isAll: truth, count: orNull(number), thumbnail: orNull(text) });
export type Album = ReturnType<typeof album>;

const asset = record<{
  id: string;
  /** The file's name, where the device has one. */
  title: string | null;
  mimeType: string | null;
  thumbnail: string;
  /** Large enough to fill the screen. */
  picture: string;
}>({ id: text, title: orNull(text), mimeType: orNull(text), thumbnail: text, picture: text });
export type AlbumAsset = ReturnType<typeof asset>;

/**
 * The pictures on the device. Thumbnails and pictures are addresses that the page can show.
 *
 * - `requestAccess` asks the user, unless that has been settled. `limited`: the user has chosen which pictures can be
 *   seen. `canAdd`: there may be others, and `add` lets the user choose them.
 * - `add` answers when the user has chosen, whether there are new ones.
 * - `albums` answers all that have pictures, beginning with the one that holds every picture.
 * - `assets` answers a part of an album, the newest pictures first; fewer than `count` only at its end.
 * - `export` makes a file of a picture, in a format that everybody reads; of the `origin`, as it was taken. It answers
 *   the file's path, null where the picture is not on the device.
 */
export const albumChannel = channel('morvane/album', {
  requestAccess: method<void, { access: AlbumAccess; canAdd: boolean }>(record({ access, canAdd: truth })),
  add: method<void, boolean>(truth),
  albums: method<void, Album[]>(listOf(album)),
  assets: method<{ album: string; start: number; count: number }, AlbumAsset[]>(listOf(asset)),
  export: method<{ asset: string; origin: boolean }, string | null>(orNull(text)),
});

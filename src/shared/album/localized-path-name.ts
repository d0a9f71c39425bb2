import { pick } from '@/core/l10n/pick';
import type { Album } from '@/host/channels/album';

type Name = readonly [zh: string, en: string];

const recents: Name = ['最近项目', 'Recents'];
const screenshots: Name = ['截屏', 'Screenshots'];
const downloads: Name = ['下载', 'Downloads'];
const favorites: Name = ['个人收藏', 'Favorites'];
const portrait: Name = ['人像', 'Portrait'];

/** The albums that every device has, by the names that devices give them. */
const names = new Map<string, Name>([
  ['recents', recents],
  ['recent', recents],
  ['recent photos', recents],
  ['all photos', recents],
  ['all', recents],
  ['recently saved', ['最近保存', 'Recently Saved']],
  ['camera', ['相机', 'Camera']],
  ['camera roll', ['相机胶卷', 'Camera Roll']],
  ['screenshots', screenshots],
  ['screen recordings', screenshots],
  ['downloads', downloads],
  ['download', downloads],
  ['favorites', favorites],
  ['favourites', favorites],
  ['videos', ['视频', 'Videos']],
  ['selfies', ['自拍', 'Selfies']],
  ['live photos', ['实况照片', 'Live Photos']],
  ['portrait', portrait],
  ['portraits', portrait],
  ['panoramas', ['全景照片', 'Panoramas']],
  ['bursts', ['连拍快照', 'Bursts']],
  ['animated', ['动图', 'Animated']],
  ['hidden', ['已隐藏', 'Hidden']],
]);

/** An album's name in the app's language; the user's own albums are called as the user wrote it. */
export function localizedPathName({ name, isAll }: Pick<Album, 'name' | 'isAll'>): string {
  const known = isAll ? recents : names.get(name.trim().toLowerCase());
  return known ? pick(...known) : name;
}

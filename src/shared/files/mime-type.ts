/*
 * Maps file endings to MIME types and back, to tell a file's type from its name or to correct the
 * name to fit its type.
 */
import { extensionOf } from './local-file';

/**
 * Keys are in small letters, as `extensionOf` returns them. Order counts where two endings share a
 * type: `nameFor` takes the first, so image/jpeg gives jpg and not jpeg.
 */
const mimeTypes: Readonly<Record<string, string>> = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  ppt: 'application/vnd.ms-powerpoint',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  txt: 'text/plain',
  csv: 'text/csv',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  heic: 'image/heic',
  heif: 'image/heif',
  svg: 'image/svg+xml',
  zip: 'application/zip',
  rar: 'application/vnd.rar',
  '7z': 'application/x-7z-compressed',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  avi: 'video/x-msvideo',
};

/** What a file of that name holds; null when its ending doesn't say. */
export function mimeTypeOf(name: string): string | null {
  return mimeTypes[extensionOf(name)] ?? null;
}

/** The name with the ending of what the file really holds. */
export function nameFor(mime: string, name: string): string {
  // Keeps an ending that already fits, whatever its spelling: photo.JPEG stays as it is.
  if (mimeTypeOf(name) === mime) return name;
  const ending = Object.keys(mimeTypes).find((known) => mimeTypes[known] === mime);
  // A dot at the very start doesn't begin an ending: '.jpg' as image/png becomes '.jpg.png', while
  // 'photo.webp' as image/jpeg becomes 'photo.jpg'. A type that isn't in the table leaves the name
  // alone.
  const dot = name.lastIndexOf('.');
  return ending ? `${dot > 0 ? name.slice(0, dot) : name}.${ending}` : name;
}

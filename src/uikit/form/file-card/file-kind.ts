/*
 * Turns a file's name and byte count into what a card shows: a labelled badge colour and a short
 * size. The name's ending alone decides, and an ending that no entry lists gets the shared
 * fallback.
 */
import { mvColor } from '@/uikit/foundation/theme/mv-theme';

export interface FileKind {
  readonly label: string;
  readonly color: string;
}

const { info, success, warning, textSecondary } = mvColor;
const other: FileKind = { label: 'FILE', color: textSecondary };

const kinds: readonly (FileKind & { readonly extensions: readonly string[] })[] = [
  { extensions: ['doc', 'docx'], label: 'DOC', color: info },
  { extensions: ['xls', 'xlsx'], label: 'XLS', color: success },
  { extensions: ['ppt', 'pptx'], label: 'PPT', color: warning },
  { extensions: ['zip', 'rar', '7z'], label: 'ZIP', color: textSecondary },
  { extensions: ['mp3', 'wav'], label: 'AUD', color: textSecondary },
  { extensions: ['mp4', 'mov', 'avi'], label: 'VID', color: textSecondary },
];

/** The badge of a file by its name; a PDF has a picture of its own and gives null. */
export function fileKind(name: string): FileKind | null {
  // Without a dot `lastIndexOf` gives -1, so the slice starts at 0 and the whole name counts as
  // the extension: "zip" becomes ZIP.
  const extension = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
  if (extension === 'pdf') return null;
  return kinds.find(({ extensions }) => extensions.includes(extension)) ?? other;
}

export function formatFileSize(bytes: number): string {
  if (bytes < 1024) return `${bytes} B`;
  // The unit is chosen before rounding, so 1,048,575 bytes still read "1024.0 KB".
  if (bytes < 1024 * 1024) return `${(bytes / 1024).toFixed(1)} KB`;
  return `${(bytes / (1024 * 1024)).toFixed(1)} MB`;
}

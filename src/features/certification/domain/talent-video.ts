/*
 * Tells by size and by the name's extension whether a video can be taken, and names the first
 * fault it meets.
 */
import { pick } from '@/core/l10n/pick';
import { extensionOf } from '@/shared/files/local-file';

export const talentVideoExtensions = ['mp4', 'mov', 'avi', 'webm'] as const;

const MB = 1024 * 1024;

/** Why a film can't be taken; null when it can. */
export function talentVideoFault({ name, size }: { name: string; size: number }): string | null {
  // Both limits are themselves allowed: 200 * 1048576 = 209715200 bytes pass, one byte more
  // doesn't.
  if (size > 200 * MB) return pick('视频文件不能超过200MB', 'Video file cannot exceed 200MB');
  if (size < MB) return pick('视频文件不能小于1MB', 'Video file must be at least 1MB');
  if (!talentVideoExtensions.some((extension) => extension === extensionOf(name)))
    return pick(
      '不支持的视频格式，请上传 MP4、MOV、AVI 或 WebM 格式',
      'Unsupported video format. Please upload MP4, MOV, AVI, or WebM',
    );
  return null;
}

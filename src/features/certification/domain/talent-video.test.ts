/*
 * Tries sizes on and just beyond both limits, and names with a good, foreign, empty or missing
 * extension; capitals in an extension make no difference.
 */
import { beforeAll, expect, it } from 'vitest';
import { setLanguage } from '@/core/l10n/pick';
import { talentVideoFault } from './talent-video';

beforeAll(() => setLanguage('zh'));

const MB = 1024 * 1024;

it.each([
  ['a.MP4', 200 * MB, null],
  ['a.mp4', 200 * MB + 1, '视频文件不能超过200MB'],
  ['a.webm', MB, null],
  ['a.webm', MB - 1, '视频文件不能小于1MB'],
  ['mp4', MB, expect.stringContaining('不支持的视频格式')],
  ['a.', MB, expect.stringContaining('不支持的视频格式')],
  ['a.mkv', MB, expect.stringContaining('不支持的视频格式')],
])('%s of %i bytes: %s', (name, size, fault) => {
  expect(talentVideoFault({ name, size })).toEqual(fault);
});

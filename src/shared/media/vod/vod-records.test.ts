/*
 * Checks the pure helpers that turn loose input into what playback works with: a source is
 * accepted or refused with a text, a size gets its label, the player's list becomes options and a
 * subtitle record gets its type and name. The tables hold input and expected answer side by side,
 * so a new rule mostly needs a new row.
 */
import { expect, it } from 'vitest';
import { vodSubtitleSource } from './vod-play-source';
import { qualityLabel, readQualities } from './vod-quality-option';
import { checkSource } from './vod-source-check';

/**
 * Puts the terms as base64 JSON between two dots, where a JSON Web Token has its payload.
 */
const signed = (terms: object) => `a.${btoa(JSON.stringify(terms))}.c`;
const film = { appId: 1, fileId: ' 2 ', psign: 'a.b.c', encryptType: 'simple_aes' };

it.each([
  [{}, ''],
  [{ url: 'https://host/film.mp4' }, '明码 URL'],
  [{ encryptType: ' ' }, '缺少 encryptType'],
  [{ encryptType: 'commercial_drm' }, 'Widevine/FairPlay'],
  [{ encryptType: 'rot13' }, '加密类型不受支持: rot13'],
  [{ fileId: '' }, '缺少 appId/fileId/psign'],
  [{ psign: signed({ contentInfo: { drmAdaptiveInfo: { widevineDefinition: 3 } } }) }, 'Widevine/FairPlay'],
  [{ psign: signed({ contentInfo: { drmAdaptiveInfo: { privateEncryptionDefinition: 3 } } }) }, ''],
])('a source with %j is refused with "%s"', (part, text) => {
  const source = checkSource({ ...film, ...part }, 'play');
  // An empty text in the table means that the source is accepted, so the answer is an object and
  // its file id has lost its spaces.
  if (text) expect(source).toContain(text);
  else expect(source).toMatchObject({ fileId: '2' });
});

it.each([
  [1920, 1080, 0, '1080P'],
  [1080, 1920, 0, '1080P'],
  [2560, 1440, 0, '1080P'],
  [3840, 2160, 0, '4K'],
  [360, 640, 0, '360P'],
  [0, 0, 0, 'HD'],
  [0, 0, 1500, '2K'],
])('a film of %d × %d with %d bit/s is called %s', (width, height, bitrate, label) =>
  expect(qualityLabel(width, height, bitrate)).toBe(label),
);

it('lists each size once, the automatic one first', () => {
  // `'0'` and `0` are the same index, and the later entry wins: it has no size, hence `HD` and not
  // `720P`. The negative index and the missing one are dropped.
  const sizes = [{ index: '0', height: 1280, width: '720' }, { index: 0 }, { index: -5 }, { width: 1 }];
  expect(readQualities(sizes).map(({ index, label }) => [index, label])).toEqual([
    [-1, 'AUTO'],
    [0, 'HD'],
  ]);
});

it.each([
  [
    { url: 'https://a/b/Film.VTT?x', mimeType: 'odd' },
    { mimeType: 'text/vtt', name: 'Film.VTT' },
  ],
  [
    { url: 'https://a/b', mimeType: 'SRT', language: 'zh' },
    { mimeType: 'text/x-subrip', name: 'zh' },
  ],
  [{ url: 'https://a/b.txt' }, null],
  [{ url: ' ', mimeType: 'srt', name: 'a' }, null],
])('subtitles of %j are %j', (given, expected) => {
  const source = vodSubtitleSource(given);
  if (expected) expect(source).toMatchObject(expected);
  else expect(source).toBeNull();
});

/*
 * Checks a film source before it is played or preloaded and returns either a trimmed copy of it or
 * the message that tells why it is refused. The purpose only picks the wording; the tests and
 * their order are the same for both. The declared encryption type is tested first, then what the
 * signature itself says, so a source labelled `simple_aes` is still refused when its signature
 * names a commercial DRM.
 */
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import type { VodPlaySource } from './vod-play-source';

const COMMERCIAL_DRM = [
  '当前播放器不支持商业级 DRM 加密视频。',
  '不支持 Widevine/FairPlay 商业级 DRM 播放',
  '请改用 HLS 私有加密（SimpleAES）输出，或切换到原生播放器方案',
].join('\n');

const drmDefinitions = [
  'multiDrmDefinition',
  'widevineDefinition',
  'fairplayDefinition',
  'fairPlayDefinition',
  'playreadyDefinition',
];

const texts = {
  play: {
    url: '当前短剧业务禁止使用明码 URL 播放',
    noType: '播放源缺少 encryptType，无法确认加密类型',
    incomplete: '播放源缺少 appId/fileId/psign，无法启动 SimpleAES 播放',
    unknownType: '当前播放源加密类型不受支持: ',
  },
  preload: {
    url: '当前短剧业务禁止使用明码 URL 预下载',
    noType: '预下载播放源缺少 encryptType，无法确认加密类型',
    incomplete: '预下载播放源缺少 appId/fileId/psign，无法启动 SimpleAES 预下载',
    unknownType: '当前预下载播放源加密类型不受支持: ',
  },
} as const;

/** A source that can be played. */
export interface PlayableSource extends VodPlaySource {
  readonly appId: number;
}

/** The source without blanks around its texts, or why it can't be played. */
export function checkSource(given: VodPlaySource, purpose: keyof typeof texts): PlayableSource | string {
  const source = {
    ...given,
    fileId: given.fileId.trim(),
    psign: given.psign.trim(),
    encryptType: given.encryptType.trim(),
  };
  const { appId, fileId, psign, encryptType } = source;
  const say = texts[purpose];
  // Comes before the other tests, so a source with a plain URL is refused even when its other
  // fields are complete. A URL of blanks counts as none.
  if (given.url?.trim()) return say.url;
  if (!encryptType) return say.noType;
  if (encryptType === 'commercial_drm') return COMMERCIAL_DRM;
  if (encryptType !== 'simple_aes') return say.unknownType + encryptType;
  if (declaresCommercialDrm(psign)) return COMMERCIAL_DRM;
  // Only a null `appId` is missing, so 0 passes. Spreading `appId` in again gives the result its
  // non-null type.
  return appId === null || !fileId || !psign ? say.incomplete : { ...source, appId };
}

/** A signature says in its middle part what the film is encrypted with. */
function declaresCommercialDrm(psign: string): boolean {
  try {
    // With fewer than three parts `end` is undefined and nothing is decoded.
    const [, middle = '', end] = psign.split('.');
    if (end === undefined) return false;
    // The part is in the URL-safe base64 alphabet, which `atob` rejects, so `-` and `_` are
    // swapped back first. `atob` gives one character per byte, and the decoder then reads those
    // bytes as UTF-8.
    const bytes = Uint8Array.from(atob(middle.replaceAll('-', '+').replaceAll('_', '/')), (character) =>
      character.charCodeAt(0),
    );
    const terms = field(JSON.parse(new TextDecoder().decode(bytes)), 'contentInfo');
    const drm = field(terms, 'drmAdaptiveInfo');
    // A definition that is present but null counts as declared too.
    return isJsonObject(drm) && drmDefinitions.some((name) => drm[name] !== undefined);
  } catch {
    // An unreadable signature declares nothing here, and the caller goes on to its test for
    // missing fields.
    return false;
  }
}

const field = (value: unknown, name: string): unknown =>
  isJsonObject(value) ? (value as JsonObject)[name] : null;

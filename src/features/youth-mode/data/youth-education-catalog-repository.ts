/*
 * Finds lessons and what is needed to play them. One page of search results serves as the
 * catalogue and stays in memory; a lookup tries it first and asks for details only of an id it
 * lacks. Play sources are requested anew each time.
 */
import { type TeenVideoApi, teenVideoApiProvider } from '@/core/network/api/drama/teen-video-api';
import { provide } from '@/core/state/provider';
import type { VodPlaySource } from '@/shared/media/vod/vod-play-source';
import type { YouthEducationVideo } from '../domain/youth-education-video';

/** Stands for the first lesson of the catalogue. */
const DEFAULT_ID = 'default';
/**
 * Only the first page is read, so a lesson beyond these twenty is found through its details.
 */
const CATALOGUE_SIZE = 20;

export class YouthEducationCatalogRepository {
  private catalog: readonly YouthEducationVideo[] = [];

  constructor(private readonly api: TeenVideoApi) {}

  /** Read once; an empty one is asked for again. */
  async readCatalog(): Promise<readonly YouthEducationVideo[]> {
    // Calls made before the first answer has come each search for themselves.
    if (this.catalog.length > 0) return this.catalog;
    const { records } = await this.api.search({ current: 1, size: CATALOGUE_SIZE });
    this.catalog = records
      .filter(({ videoId }) => videoId.trim())
      .map(({ videoId, videoName, coverUrl }) => ({
        id: videoId,
        title: videoName,
        description: '',
        coverUrl,
      }));
    return this.catalog;
  }

  /**
   * Gives null for a blank id, for the default one when the catalogue is empty, and for details
   * without an id. The catalogue is read in all cases, so its failure fails the lookup too.
   */
  async findById(videoId: string): Promise<YouthEducationVideo | null> {
    const id = videoId.trim();
    const catalog = await this.readCatalog();
    if (id === DEFAULT_ID) return catalog[0] ?? null;
    const known = catalog.find((video) => video.id === id);
    // A blank id ends here, before the service is asked about it.
    if (known || !id) return known ?? null;
    const detail = await this.api.getDetail({ videoId: id });
    if (!detail.videoId.trim()) return null;
    return {
      id: detail.videoId,
      title: detail.videoName,
      description: detail.content,
      coverUrl: detail.coverUrl,
    };
  }

  async readPlaySource(videoId: string): Promise<VodPlaySource> {
    const { appId, fileId, psign, encryptType } = await this.api.getPlaySource({ videoId: videoId.trim() });
    return { appId, fileId: fileId ?? '', psign: psign ?? '', encryptType: encryptType ?? '' };
  }
}

export const youthEducationCatalogRepositoryProvider = provide(
  'youthEducationCatalogRepositoryProvider',
  (ref) => new YouthEducationCatalogRepository(ref.handle(teenVideoApiProvider)),
  { keep: 'app' },
);

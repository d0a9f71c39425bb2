import type { MallCollectionApi } from '@/core/network/api/mall/mall-collection-api';

type Page = ReturnType<MallCollectionApi['collectionProds']>;

/**
 * Whether a product is among the user's favourites, which the service only tells page by page. Who asks while somebody
 * else is looking reads the same pages.
 */
export class CollectedProducts {
  private pages = new Map<number, Page>();
  private readers = 0;

  constructor(private readonly api: Pick<MallCollectionApi, 'collectionProds'>) {}

  async has(prodId: string): Promise<boolean> {
    this.readers++;
    const { pages } = this;
    const read = (current: number) => {
      const page = pages.get(current) ?? this.api.collectionProds({ current });
      pages.set(current, page);
      return page;
    };
    try {
      const count = (await read(1))?.pages ?? 0;
      for (let current = 1; current <= count; current++)
        if ((await read(current))?.prodIds.includes(prodId)) return true;
      return false;
    } finally {
      if (--this.readers === 0) this.forget();
    }
  }

  /** Whoever asks from now on hears what has been changed meanwhile. */
  forget(): void {
    this.pages = new Map();
  }
}

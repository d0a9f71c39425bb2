/**
 * One visit to the pictures on the device, from the moment the user is let in: the album that lies open, as far as it
 * has been looked through, and what has been chosen, in the order of choosing.
 */
import { Generations } from '@/core/async/generations';
import { Observable } from '@/core/async/observable';
import { type Album, type AlbumAccess, type AlbumAsset, albumChannel } from '@/host/channels/album';
import type { HostBridge } from '@/host/host-bridge';

export interface AlbumView {
  readonly albums: readonly Album[];
  readonly album: Album | null;
  readonly assets: readonly AlbumAsset[];
  readonly hasMore: boolean;
  readonly selected: readonly AlbumAsset[];
}

const PAGE = 80;

export class AlbumVisit extends Observable {
  private view: AlbumView = { albums: [], album: null, assets: [], hasMore: false, selected: [] };
  private readonly openings = new Generations();

  constructor(
    private readonly bridge: HostBridge,
    readonly maxAssets: number,
    readonly access: AlbumAccess,
    readonly canAdd: boolean,
  ) {
    super();
  }

  /** A new object whenever something changed. */
  get state(): AlbumView {
    return this.view;
  }

  /** Looks up what there is, and opens the album with all pictures. */
  async begin(): Promise<void> {
    const albums = await this.bridge.invoke(albumChannel, 'albums');
    this.change({ albums });
    const first = albums.find(({ isAll }) => isAll) ?? albums[0];
    if (first) await this.open(first);
  }

  async open(album: Album): Promise<void> {
    this.openings.end();
    this.change({ album, assets: [], hasMore: true });
    await this.loadMore();
  }

  async loadMore(): Promise<void> {
    const { album, assets, hasMore } = this.view;
    if (!album || !hasMore) return;
    const opening = this.openings.next();
    const asked = { album: album.id, start: assets.length, count: PAGE };
    const more = await this.bridge.invoke(albumChannel, 'assets', asked);
    if (opening.isCurrent) this.change({ assets: [...assets, ...more], hasMore: more.length === PAGE });
  }

  /** Lets the user bring further pictures within reach. What has been chosen stays chosen. */
  async add(): Promise<void> {
    if (await this.bridge.invoke(albumChannel, 'add')) await this.begin();
  }

  /** Where only one may be chosen, another takes its place; else none is added to those that are enough. */
  toggle(asset: AlbumAsset): void {
    const { selected } = this.view;
    const others = selected.filter(({ id }) => id !== asset.id);
    if (others.length < selected.length) this.change({ selected: others });
    else if (this.maxAssets === 1) this.change({ selected: [asset] });
    else if (selected.length < this.maxAssets) this.change({ selected: [...selected, asset] });
  }

  private change(change: Partial<AlbumView>): void {
    this.view = { ...this.view, ...change };
    this.tellAll();
  }
}

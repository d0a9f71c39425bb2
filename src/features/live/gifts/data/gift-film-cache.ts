/**
 * The films of gifts, kept on the device so that one which plays again begins at once. What is being played or loaded stays;
 * of the others those go first that haven't been seen for longest, as soon as there are more than 128 MiB.
 */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { clock } from '@/core/async/clock';
import { SingleFlight } from '@/core/async/single-flight';
import { flag, int, many, type RecordOf, record, text } from '@/core/json/record';
import { Log } from '@/core/log/log';
import { type TransferManager, transferManagerProvider } from '@/core/network/transfer-manager';
import { provide } from '@/core/state/provider';
import { type DeviceFiles, deviceFilesProvider } from '@/core/storage/device-files';
import { type StorageService, storageServiceProvider } from '@/core/storage/storage-service';

const MOST_BYTES = 128 * 2 ** 20;
const INDEX = 'gift_effect_index';
const folders = { pag: 'live_pag_effects', vap: 'live_vap_effects' } as const;
const endings = { pag: 'pag', vap: 'mp4' } as const;

const Kept = record({
  path: text,
  /** What lies on the device: also of one that hasn't come whole, whose download goes on from there. */
  size: int,
  isWhole: flag,
  usedAt: int,
});
type Kept = RecordOf<typeof Kept>;
const Index = record({ films: many(Kept) });

export interface GiftFilmRequest {
  /** The whole address. */
  readonly url: string;
  readonly format: keyof typeof folders;
}

/** A film on the device, which stays there until it is released. */
export interface GiftFilmFile {
  readonly path: string;
  release(): void;
  /** It can't be played. Whoever wants it next gets it anew, but once only: some phones can't play some films at all. */
  discard(): void;
}

export class GiftFilmCache {
  /** Without this index nobody would ever clear the files away, so it lies where nothing is lost. */
  private readonly films: Map<string, Kept>;
  private readonly pins = new Map<string, number>();
  private readonly loads = new SingleFlight();
  private readonly discarded = new Set<string>();

  constructor(
    private readonly transfers: TransferManager,
    private readonly files: DeviceFiles,
    private readonly storage: StorageService,
  ) {
    const known = storage.getObject(INDEX, Index.fromJson)?.films ?? [];
    this.films = new Map(known.map((film) => [film.path, film]));
  }

  /** Null for a film that can't be had. Whoever wants the same one shares its download. */
  async open(request: GiftFilmRequest): Promise<GiftFilmFile | null> {
    const path = pathOf(request);
    const release = this.pin(path);
    try {
      if (await this.loads.run(path, () => this.load(path, request)))
        return { path, release, discard: () => this.discard(path) };
    } catch (error) {
      Log.e('[LiveGiftAssetCache] 动效资源加载失败', error);
    }
    release();
    return null;
  }

  private async load(path: string, { url }: GiftFilmRequest): Promise<boolean> {
    const known = this.films.get(path);
    let isWhole = known?.isWhole === true && (await this.files.size(path)) === known.size;
    if (!isWhole) {
      const task = this.transfers.downloadFile(url, path);
      await task.ended;
      isWhole = task.status === 'completed';
    }
    const size = (await this.files.size(path)) ?? 0;
    if (size > 0) this.films.set(path, { path, size, isWhole, usedAt: clock.now() });
    else this.films.delete(path);
    this.save();
    this.clear();
    return isWhole && size > 0;
  }

  private pin(path: string): () => void {
    this.pins.set(path, (this.pins.get(path) ?? 0) + 1);
    let isHeld = true;
    return () => {
      if (!isHeld) return;
      isHeld = false;
      const left = (this.pins.get(path) ?? 1) - 1;
      if (left > 0) this.pins.set(path, left);
      else this.pins.delete(path);
      this.clear();
    };
  }

  /** Lets go of what is too much in either folder. */
  private clear(): void {
    const isPinned = ({ path }: Kept) => Number(this.pins.has(path));
    const firstToStay = [...this.films.values()].sort(
      (a, b) => isPinned(b) - isPinned(a) || b.usedAt - a.usedAt,
    );
    const bytes = new Map<string, number>();
    for (const film of firstToStay) {
      const folder = film.path.slice(0, film.path.indexOf('/'));
      const sum = (bytes.get(folder) ?? 0) + film.size;
      if (sum <= MOST_BYTES || isPinned(film)) bytes.set(folder, sum);
      else this.delete(film.path);
    }
  }

  private discard(path: string): void {
    if (this.discarded.has(path)) return;
    this.discarded.add(path);
    this.delete(path);
  }

  /** Whoever wants it at this very moment finds none: a download would go on from what is just going. */
  private delete(path: string): void {
    this.films.delete(path);
    this.save();
    this.loads
      .run(path, () => this.files.delete(path))
      .catch((error) => Log.w('[LiveGiftAssetCache] 删除失败', error));
  }

  private save(): void {
    void this.storage.setObject(INDEX, { films: [...this.films.values()] }, (index) => index);
  }
}

function pathOf({ url, format }: GiftFilmRequest): string {
  const name = bytesToHex(sha256(utf8ToBytes(url))).slice(0, 40);
  return `${folders[format]}/${name}.${endings[format]}`;
}

export const giftFilmCacheProvider = provide(
  'giftFilmCache',
  (ref) =>
    new GiftFilmCache(
      ref.handle(transferManagerProvider),
      ref.handle(deviceFilesProvider),
      ref.handle(storageServiceProvider),
    ),
  { keep: 'app' },
);

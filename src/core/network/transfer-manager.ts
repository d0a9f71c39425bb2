import { TimeOutError, withTimeOut } from '../async/time-out';
import { Env } from '../config/env';
import { Log } from '../log/log';
import { provide } from '../state/provider';
import { type DeviceFiles, deviceFilesProvider } from '../storage/device-files';
import { ApiHttpClient } from './api-http-client';
import { NetworkException } from './network-exception';
import { timeoutProfiles } from './timeout-profile';
import { TransferTask } from './transfer-task';
import { transportProvider } from './transport';

/** Bytes that are gathered before they go into the file. */
const WRITTEN_AT_ONCE = 2 ** 20;
/** What a server may say to the wish for the rest of a file. */
const RANGE_REFUSED = [403, 416];

/**
 * Downloads files to the device. What has come of a file stays there when the network or the app goes, and the next
 * download of it goes on from there. Requests are bare ones: no token leaves with them, and nothing is sent again.
 */
export class TransferManager {
  /** The newest download of each file, and when its hands are off the file. */
  private readonly newest = new Map<
    string,
    { readonly task: TransferTask; readonly isOver: Promise<void> }
  >();

  constructor(
    private readonly client: Pick<ApiHttpClient, 'raw'>,
    private readonly files: DeviceFiles,
  ) {}

  /** `savePath` is a path of `DeviceFiles`. Whoever wants a file that is under way already joins that download. */
  downloadFile(url: string, savePath: string): TransferTask {
    const before = this.newest.get(savePath);
    if (before?.task.url === url && !before.task.hasEnded) return before.task;
    const task = new TransferTask(url, savePath);
    const isOver = (before?.isOver ?? Promise.resolve()).then(() => this.download(task));
    this.newest.set(savePath, { task, isOver });
    return task;
  }

  private async download(task: TransferTask): Promise<void> {
    const { savePath } = task;
    try {
      let existing = (await this.files.size(savePath)) ?? 0;
      let response = await this.ask(task, existing);
      if (existing > 0 && RANGE_REFUSED.includes(response.status)) {
        Log.w(`断点续传下载失败，改为全量重试: ${response.status} ${response.statusText}`);
        await this.files.delete(savePath);
        existing = 0;
        response = await this.ask(task, existing);
      }
      if (!response.ok) return task.fail(await messageOf(response));
      // A server that knows no ranges sends the whole file again.
      await this.save(task, response, response.status === 206 ? existing : 0);
      task.complete();
    } catch (error) {
      if (error instanceof NetworkException) return task.fail(error.message);
      Log.e('下载任务异常', error);
      task.fail(String(error));
    }
  }

  private ask({ url, signal }: TransferTask, existing: number): Promise<Response> {
    const headers = existing > 0 ? { range: `bytes=${existing}-` } : undefined;
    return this.client.raw(url, { headers, signal, isStream: true, accepts: () => true });
  }

  /** Puts the answer into the file from `start` on, also the part of it that came before a failure. */
  private async save(task: TransferTask, response: Response, start: number): Promise<void> {
    const total = start + Number(response.headers.get('content-length') ?? Number.NaN);
    let end = start;
    let written = start;
    let pieces: Uint8Array<ArrayBuffer>[] = [];
    const write = async () => {
      const bytes = new Uint8Array(await new Blob(pieces).arrayBuffer());
      await this.files.write(task.savePath, written, bytes);
      written = end;
      pieces = [];
    };
    try {
      for await (const piece of piecesOf(response)) {
        pieces.push(piece);
        end += piece.length;
        if (end - written >= WRITTEN_AT_ONCE) await write();
        if (total > 0) task.updateProgress(end / total);
      }
    } finally {
      await write();
    }
  }
}

/** Fails as a request does when the network is gone or the server keeps silent for too long. */
async function* piecesOf({ body }: Response): AsyncGenerator<Uint8Array<ArrayBuffer>, void, void> {
  const reader = body?.getReader();
  if (!reader) return;
  try {
    for (;;) {
      const { done, value } = await withTimeOut(reader.read(), timeoutProfiles.default_);
      if (done) return;
      yield value;
    }
  } catch (error) {
    throw error instanceof TimeOutError
      ? new NetworkException('Connection timeout', null, 'timeout')
      : new NetworkException('No internet connection', null, 'connection');
  } finally {
    reader.cancel().catch(() => {});
  }
}

/** Object storage says in XML what is wrong. */
async function messageOf(refusal: Response): Promise<string> {
  const body = await withTimeOut(refusal.text(), timeoutProfiles.default_).catch(() => '');
  const reason = /<Message>\s*([\s\S]*?)\s*<\/Message>/i.exec(body)?.[1];
  return reason || `下载失败（${`${refusal.status} ${refusal.statusText}`.trim()}）`;
}

export const transferManagerProvider = provide(
  'transferManagerProvider',
  (ref) =>
    new TransferManager(
      new ApiHttpClient(Env.instance.baseUrl, { transport: ref.handle(transportProvider) }),
      ref.handle(deviceFilesProvider),
    ),
  { keep: 'app' },
);

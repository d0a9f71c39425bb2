/**
 * Puts files into the service's storage, in three steps: the service gives a signed address, the file goes there, and
 * the service is told. What is left of it is the path by which the service names the file.
 *
 * The storage belongs to somebody else: it gets the file and its type, and nothing of the session.
 *
 * Somebody's file is meant for what they do next: it fails when another account has taken over by then.
 */
import { Env } from '@/core/config/env';
import { type FileApi, fileApiProvider } from '@/core/network/api/file/file-api';
import { ApiHttpClient } from '@/core/network/api-http-client';
import { NetworkException } from '@/core/network/network-exception';
import { transportProvider } from '@/core/network/transport';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';
import { extensionOf, type LocalFile } from './local-file';
import { mimeTypeOf } from './mime-type';

export interface UploadOptions {
  /** What the file is called in the storage; its own name unless given. */
  readonly fileName?: string;
}

export interface FileUploadOptions extends UploadOptions {
  /** It is sent in a chat. */
  readonly isImFile?: boolean;
  /** How much of the whole is done, up to 1. The end is told by the answer alone. */
  readonly onProgress?: (progress: number) => void;
  readonly onSendProgress?: (sent: number, total: number) => void;
  /** Ends a long one that nobody waits for any more. */
  readonly signal?: AbortSignal;
}

const IMAGE_EXTENSIONS = ['jpg', 'jpeg', 'png', 'gif', 'webp'];

export class UploadService {
  /** `storage`: a client that lends nobody the token. */
  constructor(
    private readonly api: FileApi,
    private readonly storage: Pick<ApiHttpClient, 'raw'>,
    private readonly currentUserId: () => string | null,
  ) {}

  /** Answers the stored file's path. */
  uploadImage(file: LocalFile, { fileName = file.name }: UploadOptions = {}): Promise<string> {
    const name = IMAGE_EXTENSIONS.includes(extensionOf(fileName)) ? fileName : `${fileName}.jpg`;
    return this.upload(file, name, `image/${extensionOf(name)}`);
  }

  /** Answers the stored file's path. */
  async uploadFile(
    file: LocalFile,
    { fileName = file.name, ...options }: FileUploadOptions = {},
  ): Promise<string> {
    if (!fileName.includes('.')) throw new RangeError('fileName must have an extension');
    const type = mimeTypeOf(fileName) ?? 'application/octet-stream';
    return this.upload(file, fileName, type, options);
  }

  /** Where a file is that the service knows by its id. */
  getFilePathById(fileId: string): Promise<string | null> {
    return this.api.getFilePathById({ fileId });
  }

  private async upload(
    file: LocalFile,
    fileName: string,
    type: string,
    {
      isImFile = false,
      onProgress = () => {},
      onSendProgress,
      signal,
    }: Omit<FileUploadOptions, 'fileName'> = {},
  ): Promise<string> {
    const owner = this.currentUserId();
    const stopForOthers = () => {
      if (owner !== null && this.currentUserId() !== owner) throw NetworkException.cancelled();
    };
    onProgress(0.02);
    const { preSignUrl, filePath, fileId } = await this.api.getPreSignUrl({ fileName, isImFile });
    if (preSignUrl == null || filePath == null) throw new Error('Failed to get pre-signed URL');
    onProgress(0.08);
    const content = await file.blob();
    onProgress(0.12);
    await this.storage.raw(preSignUrl, {
      method: 'PUT',
      headers: { 'content-type': type },
      body: content,
      flags: { timeoutProfile: 'transfer' },
      signal,
      onSendProgress(sent, total) {
        onSendProgress?.(sent, total);
        if (total > 0) onProgress(0.12 + 0.8 * Math.min(1, sent / total));
      },
    });
    stopForOthers();
    onProgress(0.94);
    await this.api.uploadSuccess({ filePath, fileId, fileSize: content.size });
    stopForOthers();
    onProgress(0.98);
    return filePath;
  }
}

export const uploadServiceProvider = provide(
  'uploadServiceProvider',
  (ref) =>
    new UploadService(
      ref.handle(fileApiProvider),
      new ApiHttpClient(Env.instance.baseUrl, { transport: ref.handle(transportProvider) }),
      () => ref.container.read(currentUserIdProvider),
    ),
  { keep: 'app' },
);

/*
 * Takes a file in two steps. The first request reserves a path and notes who asked for it, and
 * after the upload a second one checks the stored file against that note. No bytes pass through
 * these handlers.
 */
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { BusinessError } from '../business-error';
import { type Family, get, put } from '../endpoint';
import { uploads } from '../world/uploads';

/** The way of a file into the storage: a signed address for it, and the word that it has arrived. */
export const file: Family = {
  digits: ['fileId'],
  endpoints: [
    get('/p/file/getPreSignUrl', 'user', ({ world, storage, addresses, query, user }) => {
      const { path, uploadUrl } = storage.offer(addresses.files, query.string('fileName'));
      const fileId = world.get(uploads).add({ path, ownerId: user.id });
      return { preSignUrl: uploadUrl, filePath: path, fileId };
    }),

    put('/p/file/uploadSuccess', 'user', ({ world, storage, wholeBody, user }) => {
      if (!Array.isArray(wholeBody)) throw new BusinessError('400', '文件列表格式错误', 400);
      // Object() turns null or a bare number into an object, so that the reader always gets one.
      for (const row of wholeBody.map((row) => new JsonObjectReader(Object(row)))) {
        const path = row.string('filePath');
        const upload = world.get(uploads).find(row.string('fileId'));
        const stored = storage.find(path);
        // Path, owner and size must all agree; a file that never arrived has no size and fails
        // too.
        if (upload?.path !== path || upload.ownerId !== user.id || stored?.size !== row.intValue('fileSize'))
          throw new BusinessError('400', '文件未上传成功');
      }
    }),

    get('/p/file/get_file_by_id', 'user', ({ world, query, user }) => {
      const upload = world.get(uploads).find(query.string('fileId'));
      // Somebody else's file is answered like one that does not exist.
      return upload?.ownerId === user.id ? { filePath: upload.path } : null;
    }),
  ],
};

/*
 * Runs the upload service against two fakes, one for the service's API and one for the storage,
 * and compares what reached them. Both write into a single list, so its order shows whether the
 * signed address, the file and the confirmation follow one another. Each run builds its own world
 * and drives it through a small function that takes the service, which lets a table hold image and
 * file uploads side by side. The failures are checked by the length of the list as well: it tells
 * how far an upload got.
 */
import { expect, it } from 'vitest';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { transportProvider } from '@/core/network/transport';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '../account/open-test-account';
import { fileOf } from './local-file';
import { type FileUploadOptions, type UploadService, uploadServiceProvider } from './upload-service';

const PLACE = {
  preSignUrl: 'https://storage.test/a?signature=1',
  filePath: '/2026/a.png',
  fileId: '1234567890123456789',
};

/** A service and a storage that note what reaches them, each line without what is the same every time. */
function world(place: object | null = PLACE, storageStatus = 200, onStep = (_step: string) => {}) {
  const seen: string[] = [];
  const note = (step: string) => {
    seen.push(step);
    // Called while the request is still unanswered, so a test can change the signed-in account in
    // the middle of a chosen step.
    onStep(step);
  };
  const client = new ApiHttpClient('https://api.test', {
    authorize: async () => ({ authorization: 'token' }),
    transport: async (request) => {
      const { pathname, searchParams } = new URL(request.url);
      const asked = [...searchParams].map((pair) => pair.join('=')).join(' ');
      // A request here carries its values either in the query or in the body, so joining both
      // gives one readable line: `getPreSignUrl fileName=a.png isImFile=false`, or `uploadSuccess
      // ` followed by its JSON.
      note(`${pathname.replace('/p/file/', '')} ${asked}${await request.text()}`);
      const data = pathname.endsWith('uploadSuccess') ? 'null' : JSON.stringify(place);
      return new Response(`{"code":"00000","success":true,"data":${data}}`);
    },
  });
  const { container, signIn } = openTestAccount(anna, [
    override(apiHttpClientProvider, () => client),
    override(transportProvider, () => async (request, onSent) => {
      const { size } = await request.blob();
      const { headers } = request;
      note(`${new URL(request.url).host} ${size} ${headers.get('content-type')}`);
      // The API client above does have a token to give, so this would catch it being sent along to
      // the storage.
      expect(headers.has('authorization')).toBe(false);
      // With 6 bytes this reports 0, 3 and 12 sent. The last is more than the whole and must count
      // as 1, not 2.
      for (const sent of [0, size / 2, size * 2]) onSent?.(sent, size);
      // A total of 0 can't be divided by: the raw callback still hears of it, the progress doesn't
      // move.
      onSent?.(1, 0);
      return new Response(null, { status: storageStatus });
    }),
  ]);
  return { seen, upload: container.read(uploadServiceProvider), signIn };
}

const file = (name: string) => fileOf(name, new Blob(['123456']));
/**
 * Compared as text, not parsed: the id is larger than a JavaScript number can hold exactly, and it
 * has to arrive digit for digit, without quotes although `PLACE` holds it as a string.
 */
const CONFIRMED = 'uploadSuccess [{"filePath":"/2026/a.png","fileId":1234567890123456789,"fileSize":6}]';

type Upload = (upload: UploadService) => Promise<string>;
const image =
  (name: string): Upload =>
  (upload) =>
    upload.uploadImage(file(name));
const any =
  (name: string, options?: FileUploadOptions): Upload =>
  (upload) =>
    upload.uploadFile(file(name), options);

it.each<[string, Upload, name: string, type: string, isImFile?: boolean]>([
  ['an image without an ending', image('avatar'), 'avatar.jpg', 'image/jpg'],
  ['an image with one of its own', image('scan.PNG'), 'scan.PNG', 'image/png'],
  ['an image that few can show', image('pic.heic'), 'pic.heic.jpg', 'image/jpg'],
  [
    'a document',
    any('a.DOCX'),
    'a.DOCX',
    'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  ],
  ['a file of a chat', any('a.xyz', { isImFile: true }), 'a.xyz', 'application/octet-stream', true],
  ['a file under another name', any('a', { fileName: 'b.mp4' }), 'b.mp4', 'video/mp4'],
])(
  '%s goes to the storage without the token, and the service is told',
  async (_, run, name, type, isIm = false) => {
    const { seen, upload } = world();
    expect(await run(upload)).toBe(PLACE.filePath);
    expect(seen).toEqual([
      `getPreSignUrl fileName=${name} isImFile=${isIm}`,
      `storage.test 6 ${type}`,
      CONFIRMED,
    ]);
  },
);

it('the progress rises through the sending and leaves the end to the answer', async () => {
  const progress: number[] = [];
  const sent: string[] = [];
  await world().upload.uploadFile(file('a.mov'), {
    onProgress: (now) => progress.push(Number(now.toFixed(2))),
    onSendProgress: (...bytes) => sent.push(bytes.join('/')),
  });
  // The first three values belong to the start, the address and the reading of the file. The next
  // three are 0.12 + 0.8 × the sent share, for 0, 0.5 and the capped 1; the last two follow the
  // storage's answer and the confirmation. Nobody reports 1.
  expect(progress).toEqual([0.02, 0.08, 0.12, 0.12, 0.52, 0.92, 0.94, 0.98]);
  expect(sent).toEqual(['0/6', '3/6', '12/6', '1/0']);
});

it('a failure is the caller’s, and the service never hears of half a file', async () => {
  // The name is checked before anything is asked for, hence the empty list.
  const nameless = world();
  await expect(any('a')(nameless.upload)).rejects.toThrow('fileName must have an extension');
  expect(nameless.seen).toEqual([]);

  // No answer at all and an answer without `filePath` end alike, after the first request and
  // before the file leaves.
  for (const place of [null, { preSignUrl: PLACE.preSignUrl }]) {
    const { seen, upload } = world(place);
    await expect(image('a.png')(upload)).rejects.toThrow('Failed to get pre-signed URL');
    expect(seen).toHaveLength(1);
  }

  const refused = world(PLACE, 403);
  await expect(image('a.png')(refused.upload)).rejects.toMatchObject({ statusCode: 403 });
  expect(refused.seen).toHaveLength(2);
});

it.each([
  ['to the storage', 'storage.test', 2],
  ['to its end', 'uploadSuccess', 3],
])('a file is of no use to who signs in while it is on its way %s', async (_, place, steps) => {
  // The other account signs in while the named step is under way. At the storage that leaves two
  // lines, since the confirmation is no longer sent; at `uploadSuccess` all three are there, and
  // the caller still gets no path.
  const { seen, upload, signIn } = world(PLACE, 200, (step) => {
    if (step.startsWith(place)) signIn({ ...anna, id: 'ben' });
  });
  await expect(image('a.png')(upload)).rejects.toMatchObject({ kind: 'cancelled' });
  expect(seen).toHaveLength(steps);
});

it.each([
  [' 00123 ', { filePath: ' /a.pdf ' }, 'get_file_by_id fileId=123', '/a.pdf'],
  ['-0x10', { url: '/b' }, 'get_file_by_id fileId=-16', '/b'],
  ['a1', { filePath: '', fileUrl: '/c' }, 'get_file_by_id fileId=a1', null],
  ['1', null, 'get_file_by_id fileId=1', null],
  [' ', PLACE, undefined, null],
])('the file with the id %j of %j is found', async (id, known, request, path) => {
  const { seen, upload } = world(known);
  expect(await upload.getFilePathById(id)).toBe(path);
  // For the blank id nothing is requested, so the first entry is undefined.
  expect(seen[0]).toBe(request);
});

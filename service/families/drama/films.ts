/*
 * Serves a film as an encrypted HLS stream. The first answer gives the address of a list of sizes,
 * each size leads to a playlist of parts, and that playlist names the key and the parts
 * themselves. Each handler begins with filmOf, so the signature has to travel in the query of
 * every address written here, or the next request ends in a 403. Subtitles stand apart from this
 * chain and are made from the drama's synopsis.
 */
import { createCipheriv } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get } from '../../endpoint';
import { dramas } from '../../world/films/dramas';
import { partSeconds, partsOfClip, renditions } from '../../world/films/films';
import { videoHost } from '../../world/films/video-host';

const CUE_SECONDS = 4;
const PLAYLIST = 'application/vnd.apple.mpegurl';

/** The film that was asked for, for somebody who has its signature. */
function filmOf({ world, path, query }: Call<unknown, '/vod/:appId/:fileId'>) {
  const film = world.get(videoHost).open(path.fileId, query.string('psign'));
  if (!film) throw new BusinessError('403', 'The signature is not good for this file', 403);
  return film;
}

const sent = (body: BodyInit, type: string) => new Response(body, { headers: { 'Content-Type': type } });

/**
 * The host of the dramas' and lessons' films: what the player's SDK asks for with the film's signature. Their parts are
 * encrypted, and the key is given to nobody else.
 */
export const films: Family = {
  endpoints: [
    /** Where the film begins. */
    get('/vod/:appId/:fileId', 'anybody', (call) => {
      const { duration } = filmOf(call);
      const { appId, fileId } = call.path;
      // Encoded again, because a character such as & or + in the signature would otherwise change
      // the query of the new address.
      const psign = encodeURIComponent(call.query.string('psign'));
      return { url: `${call.addresses.api}/vod/${appId}/${fileId}/sizes?psign=${psign}`, duration };
    }),
    get('/vod/:appId/:fileId/sizes', 'anybody', (call) => {
      // Called only for its check: it throws when the signature does not open the file.
      filmOf(call);
      // BANDWIDTH is in bits per second, so a bitrate of 1000 is announced as 1060000. The address
      // below it is relative to the one that ends in /sizes, so it resolves to /vod/…/sizes/720
      // for a height of 720.
      const lines = renditions.flatMap(({ width, height, bitrate }) => [
        `#EXT-X-STREAM-INF:BANDWIDTH=${bitrate * 1000 + 60_000},RESOLUTION=${width}x${height}`,
        `sizes/${height}?psign=${encodeURIComponent(call.query.string('psign'))}`,
      ]);
      return sent(['#EXTM3U', ...lines, ''].join('\n'), PLAYLIST);
    }),
    get('/vod/:appId/:fileId/sizes/:height', 'anybody', (call) => {
      const { rounds } = filmOf(call);
      const { height } = call.path;
      const psign = encodeURIComponent(call.query.string('psign'));
      // A film is one short clip played over and over. With 3 parts and 2 rounds the list is 0, 1,
      // 2, a discontinuity, then 0, 1, 2 again; the mark is needed because timestamps start over
      // with each round.
      const lines = Array.from({ length: rounds * partsOfClip }, (_, at) => [
        ...(at > 0 && at % partsOfClip === 0 ? ['#EXT-X-DISCONTINUITY'] : []),
        `#EXTINF:${partSeconds},`,
        `../${height}/${at % partsOfClip}?psign=${psign}`,
      ]).flat();
      // The IV is written out because a player would otherwise take it from the part's place in
      // the playlist, and a repeated part would then decrypt wrongly in later rounds. It must
      // equal the 16 bytes that the part handler encrypts with.
      const head = [
        '#EXTM3U',
        '#EXT-X-VERSION:3',
        '#EXT-X-PLAYLIST-TYPE:VOD',
        `#EXT-X-TARGETDURATION:${partSeconds}`,
        `#EXT-X-KEY:METHOD=AES-128,URI="../key?psign=${psign}",IV=0x${'0'.repeat(32)}`,
      ];
      return sent([...head, ...lines, '#EXT-X-ENDLIST', ''].join('\n'), PLAYLIST);
    }),
    get('/vod/:appId/:fileId/key', 'anybody', (call) => {
      filmOf(call);
      return sent(
        new Uint8Array(call.world.get(videoHost).keyOf(call.path.fileId)),
        'application/octet-stream',
      );
    }),
    get('/vod/:appId/:fileId/:height/:part', 'anybody', async (call) => {
      const { clip } = filmOf(call);
      const [height, part] = [Number(call.path.height), Number(call.path.part)];
      // Text that is not a number becomes NaN, which fits no height and no range, so it ends in
      // the 404 before a file name is made of it.
      const isThere = renditions.some((size) => size.height === height) && part >= 0 && part < partsOfClip;
      if (!isThere) throw new BusinessError('404', 'No such part', 404);
      const bytes = await readFile(
        new URL(`../../clips/films/${clip}/${height}-${part}.part`, import.meta.url),
      );
      const key = call.world.get(videoHost).keyOf(call.path.fileId);
      // Each part gets a cipher of its own, so a player can decrypt it without the parts before
      // it. final() adds the padding that HLS expects, and leaving it out would cut off the end.
      const cipher = createCipheriv('aes-128-cbc', key, Buffer.alloc(16));
      return sent(new Uint8Array(Buffer.concat([cipher.update(bytes), cipher.final()])), 'video/mp2t');
    }),
    /** What is said in an episode: its drama's story, sentence by sentence. */
    get('/vod/:appId/:fileId/subtitles.srt', 'anybody', (call) => {
      const { duration } = filmOf(call);
      const { fileId } = call.path;
      const drama = [...call.world.get(dramas).values()].find(({ episodes }) =>
        episodes.some((episode) => episode.fileId === fileId),
      );
      // The split looks behind the punctuation, so each sentence keeps its mark: 他来了，她走了。 becomes
      // 他来了， and 她走了。
      const sentences = drama?.synopsis.split(/(?<=[，。！？；])/) ?? [];
      // A film of 10 seconds gets 2 cues, 0 to 3.5 and 4 to 7.5; the rest stays silent. Sentences
      // start over when they run out, and without a drama the cues have empty text.
      const cues = Array.from({ length: Math.floor(duration / CUE_SECONDS) }, (_, at) =>
        [
          at + 1,
          `${timeOf(at * CUE_SECONDS)} --> ${timeOf((at + 1) * CUE_SECONDS - 0.5)}`,
          sentences[at % sentences.length] ?? '',
          '',
        ].join('\n'),
      );
      return sent(cues.join('\n'), 'application/x-subrip; charset=utf-8');
    }),
  ],
};

/** As subtitles write it: 00:01:08,500. */
const timeOf = (seconds: number) => new Date(seconds * 1000).toISOString().slice(11, 23).replace('.', ',');

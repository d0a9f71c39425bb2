/*
 * Plays videos in page elements that carry the id given out by `create`. `play` turns the request
 * into an address, finds the element and puts an `AlphaVideo` into it; later calls find that video
 * by its id in `alphaVideos`, which the answers for hiding the picture use too. What happens
 * during playback is told over the channel with the same id.
 */
import { nameOnDevice } from '@/core/storage/device-id';
import { AlphaVideo } from '../../alpha-video/alpha-video';
import { type VapPlayRequest, vapPlayerChannel } from '../../channels/vap-player';
import { HostReportedError } from '../../host-errors';
import { alphaVideos } from '../alpha-videos';
import { findFile } from '../own-files';
import { answering } from '../stand-in';

export const standIn = answering(vapPlayerChannel, ({ tell }) => {
  let count = 0;
  const players = new Set<number>();
  return {
    create() {
      // Counted up before use, so the first id is 1 and none is given twice.
      players.add(++count);
      return count;
    },

    async play(request) {
      const { viewId, loop, mute, options } = request;
      const address = await addressOf(request);
      const view = document.querySelector<HTMLElement>(`[data-host-view="${viewId}"]`);
      // While the file was looked for, the player may have gone.
      if (!view || !players.has(viewId)) throw new HostReportedError('no_view');
      const video = new AlphaVideo(view, {
        address,
        loop,
        mute,
        tell: (type, failure) => {
          const { code = null, message = null } = failure ?? {};
          tell(vapPlayerChannel, 'playback', { viewId, type, code, message });
        },
      });
      // Only the text '1' hides the picture from the start; a missing option leaves it visible.
      video.isHidden = options.mv_hide_visual === '1';
      alphaVideos.set(viewId, video);
    },

    setMute({ viewId, mute }) {
      const video = alphaVideos.get(viewId);
      if (video) video.isMuted = mute;
    },

    async dispose({ viewId }) {
      // The id goes first: a `play` that is still waiting for its address then ends with `no_view`
      // and doesn't start a video that nobody would dispose of.
      players.delete(viewId);
      const video = alphaVideos.get(viewId);
      alphaVideos.delete(viewId);
      await video?.dispose();
    },
  };
});

async function addressOf({ type, value }: VapPlayRequest): Promise<string> {
  if (type === 'network') return value;
  // The leading slash makes it count from the root of the site, so `a/b.mp4` is found whatever
  // path the page is on.
  if (type === 'asset') return new URL(`/${value}`, location.href).href;
  const file = await findFile(nameOnDevice('files'), value);
  if (!file) throw new HostReportedError('no_file');
  return URL.createObjectURL(file);
}

/*
 * Plays a muted film in place of an animation and tells the page 'end' or 'cancel'. `create` gives
 * an id, the page puts up an element with that id, and `play` needs both that element and the
 * player. `dispose` forgets the player and ends its film.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { AlphaVideo } from '../../alpha-video/alpha-video';
import { type PagPlayRequest, pagPlayerChannel } from '../../channels/pag-player';
import { HostReportedError } from '../../host-errors';
import { answering } from '../stand-in';

/** A browser can't read animation files. The app's own are films here, by the same names. */
const films = import.meta.glob<string>('/assets/pag/**/*.mp4', {
  query: '?url',
  import: 'default',
  eager: true,
});
const LONGEST_START_MS = 10_000;

interface Player {
  film?: AlphaVideo;
  cancelLimit?: Cancel;
}

export const standIn = answering(pagPlayerChannel, ({ tell }) => {
  let count = 0;
  const players = new Map<number, Player>();
  return {
    create() {
      players.set(++count, {});
      return count;
    },

    async play({ viewId, ...file }) {
      const address = await filmOf(file);
      const view = document.querySelector<HTMLElement>(`[data-host-view="${viewId}"]`);
      const player = players.get(viewId);
      // While the file was looked for, the player may have gone.
      if (!view || !player) throw new HostReportedError('no_view');
      const end = (type: 'end' | 'cancel') => tell(pagPlayerChannel, 'playback', { viewId, type });
      // Set before the film is made, so that even its first event finds a limit to lift.
      player.cancelLimit = clock.after(LONGEST_START_MS, () => {
        void player.film?.dispose();
        end('cancel');
      });
      player.film = new AlphaVideo(view, {
        address,
        loop: false,
        mute: true,
        fit: 'cover',
        tell(type) {
          // 'configReady' doesn't show that the film has started, so the limit stays. A failure
          // lifts it too, or 'cancel' would be told twice.
          if (type !== 'configReady') player.cancelLimit?.();
          if (type === 'complete') end('end');
          if (type === 'failed') end('cancel');
        },
      });
    },

    async dispose({ viewId }) {
      const player = players.get(viewId);
      // Removed before the wait, so a `play` still looking for its file finds no player and starts
      // nothing.
      players.delete(viewId);
      player?.cancelLimit?.();
      await player?.film?.dispose();
    },
  };
});

/** Stars stand in for a file that only a phone can read. */
async function filmOf({ type, value }: Omit<PagPlayRequest, 'viewId'>): Promise<string> {
  // Fetched only to learn whether the file exists; its content isn't used.
  if (type === 'network' && !(value && (await fetch(value)).ok)) throw new HostReportedError('no_file');
  // Takes off the folders and then the ending: 'assets/pag/live_gift/huashu.pag' becomes 'huashu'.
  const name = type === 'asset' ? value.replace(/^.*\/|\.\w+$/g, '') : '';
  // An empty name looks for '/.mp4', which no named film ends with, and so leads to the stars.
  const pathOf = (name: string) => Object.keys(films).find((path) => path.endsWith(`/${name}.mp4`)) ?? '';
  return films[pathOf(name)] ?? films[pathOf('stars')] ?? '';
}

/*
 * Keeps one `VodPlayer` for each id that `create` gives out and passes the calls for that id on to
 * it. They find their player through `of`, so a call for an unknown or disposed player fails with
 * `no_player`.
 */
import { vodPlayerChannel } from '../../channels/vod-player';
import { HostReportedError } from '../../host-errors';
import { VodPlayer } from '../media/vod-player';
import { answering } from '../stand-in';

export const standIn = answering(vodPlayerChannel, (device) => {
  let count = 0;
  const players = new Map<number, VodPlayer>();
  const of = ({ playerId }: { playerId: number }): VodPlayer => {
    const player = players.get(playerId);
    if (!player) throw new HostReportedError('no_player', `There is no player ${playerId}`);
    return player;
  };
  return {
    create() {
      // The id is counted up before the player is made, so the key in the map and the id that the
      // player gets are the same, beginning with 1.
      players.set(++count, new VodPlayer(count, device));
      return count;
    },
    dispose(which) {
      // An unknown id throws here, so disposing of a player twice is reported too.
      of(which).stop(true);
      players.delete(which.playerId);
    },
    // Once `viewId` is taken out, `which` still holds the player's id for `of`. The calls below
    // split their requests in the same way.
    setPlayerView: ({ viewId, ...which }) => of(which).show(viewId),
    setStartTime: ({ time, ...which }) => of(which).setStartTime(time),
    setAutoPlay: ({ isAutoPlay, ...which }) => of(which).setAutoPlay(isAutoPlay),
    /** A browser has settings of its own for both. */
    setConfig() {},
    enableHardwareDecode() {},
    // Only mode 1 counts as contained; other modes switch that off.
    setRenderMode: ({ mode, ...which }) => of(which).setContained(mode === 1),
    setRate: ({ rate, ...which }) => of(which).setRate(rate),
    addSubtitleSource: ({ url, name, ...which }) => of(which).addSubtitles(url, name),
    getSubtitleTrackInfo: (which) => of(which).subtitleTracks,
    selectTrack: ({ trackIndex, ...which }) => of(which).selectSubtitles(trackIndex),
    // Null in place of an index means no subtitles.
    deselectTrack: (which) => of(which).selectSubtitles(null),
    /** Films of this service need none. */
    setToken() {},
    startVodPlayWithParams({ playerId, ...file }) {
      // Nobody waits for the start, so the call is answered before the film runs. A missing player
      // still throws at once, since `of` is called first.
      void of({ playerId }).start(file);
    },
    seek: ({ time, ...which }) => of(which).seek(time),
    pause: (which) => of(which).pause(),
    resume: (which) => of(which).resume(),
    stop: ({ clearLastFrame, ...which }) => of(which).stop(clearLastFrame),
    getSupportedBitrates: (which) => of(which).bitrates,
    getBitrateIndex: (which) => of(which).bitrateIndex,
    setBitrateIndex({ index, ...which }) {
      of(which).bitrateIndex = index;
    },
  };
});

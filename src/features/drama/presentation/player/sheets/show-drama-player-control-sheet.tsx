/*
 * Builds the bottom sheets for playback: one with the speed alone, one with quality and speed.
 * Both go through `show`, and their tiles read the player and command its controller directly, so
 * callers needn't handle a result. A choice of speed closes the sheet at once, while a choice of
 * quality keeps it open until the answer is known.
 */
import { type ReactNode, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { useVodState } from '@/shared/media/vod/use-vod-state';
import { AUTOMATIC } from '@/shared/media/vod/vod-quality-option';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvRadioGroup } from '@/uikit/common/radio/mv-radio-group';
import { MvTile } from '@/uikit/data-display/tile/mv-tile';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { type DramaPlayer, filmAt } from '../drama-player-controller';
import styles from './show-drama-player-control-sheet.module.css';

/**
 * Shown in this order. A playback rate that isn't listed here would match none of the options.
 */
const rates = [0.75, 1, 1.25, 1.5, 2];
export const rateLabel = (rate: number): string => `${rate}x`;

/**
 * `as const` keeps the literal types of these values, which would otherwise widen to `string`.
 */
const buttons = { optionType: 'button', buttonStyle: 'solid', size: 'small' } as const;

/** How fast it plays. */
export function showDramaPlayerSpeedSheet(screen: ScreenContext, player: DramaPlayer): Promise<unknown> {
  return show(screen, pick('倍速', 'Speed'), <SpeedTile player={player} />);
}

/** How fast it plays, and how sharp it is. */
export function showDramaPlayerControlSheet(screen: ScreenContext, player: DramaPlayer): Promise<unknown> {
  return show(
    screen,
    pick('播放设置', 'Playback settings'),
    <QualityTile player={player} />,
    <SpeedTile player={player} />,
  );
}

function show(screen: ScreenContext, title: string, ...tiles: readonly ReactNode[]): Promise<unknown> {
  const group = (
    <div className={styles.sheet}>
      <MvTileGroup borderRadius={12}>{tiles}</MvTileGroup>
    </div>
  );
  return MvBottomSheet.show(screen, group, { title, showHeader: false });
}

function QualityTile({ player }: { readonly player: DramaPlayer }) {
  const screen = useScreen();
  const controller = useHandle(player);
  // Follows `at`: when the next film begins while the sheet is open, the tile turns to that film's
  // qualities.
  const film = useWatch(player, (state) => filmAt(state, state.at));
  const { qualities, currentQualityIndex, isLoadingQualities, isSwitchingQuality } = useVodState(
    film.token,
    (state) => state,
  );
  // The index that was tapped, while the switch is under way, otherwise null. It takes precedence
  // over the film's own index, so the choice is seen at once.
  const [wanted, want] = useState<number | null>(null);
  const [isChoosing, choose] = useOneAtATime(async (index: number) => {
    want(index);
    const { success } = await controller.setQualityIndex(index);
    // Cleared on success and on failure alike, so the film's own index shows again. With 1 current
    // and 2 tapped, the group shows 2 meanwhile, and 1 again if the switch fails.
    want(null);
    // Once the sheet is closed, a failure stays silent.
    if (!success && screen.isShown)
      MvToast.show(
        screen,
        pick('清晰度切换失败，请稍后重试', 'Quality switch failed. Please try again later.'),
        { type: 'error' },
      );
  });
  // Closed until the film is ready, and while qualities load or a switch runs, whether begun here
  // or elsewhere. A list that is empty or holds just the automatic entry offers no choice, so it
  // stays closed as well.
  const isOpen =
    film.phase === 'ready' &&
    !isLoadingQualities &&
    !isSwitchingQuality &&
    !isChoosing &&
    qualities.some(({ index }) => index !== AUTOMATIC);
  return (
    <MvTile
      minHeight={56}
      gap={12}
      disabled={!isOpen}
      leading={<MvSvg icon={MvSvgIcon.filter} size={20} color="currentColor" />}
      title={pick('清晰度', 'Quality')}
      trailing={
        <div className={styles.choices}>
          <MvRadioGroup
            {...buttons}
            options={qualities.map(({ index, label }) => ({
              value: index,
              label: index === AUTOMATIC ? pick('自动', 'Auto') : label,
            }))}
            value={wanted ?? currentQualityIndex}
            disabled={!isOpen}
            onChanged={({ value }) => void choose(value)}
          />
        </div>
      }
    />
  );
}

function SpeedTile({ player }: { readonly player: DramaPlayer }) {
  const screen = useScreen();
  const controller = useHandle(player);
  const rate = useWatch(player, ({ playbackRate }) => playbackRate);
  return (
    <MvTile
      minHeight={56}
      gap={12}
      leading={<MvSvg icon={AppSvgIcon.dramaSpeed} size={20} color="currentColor" />}
      title={pick('倍速', 'Speed')}
      trailing={
        <div className={styles.choices}>
          <MvRadioGroup
            {...buttons}
            options={rates.map((value) => ({ value, label: rateLabel(value) }))}
            value={rate}
            onChanged={({ value }) => {
              // Not awaited: the sheet closes without knowing whether the new rate was taken.
              void controller.setPlaybackRate(value);
              screen.close();
            }}
          />
        </div>
      }
    />
  );
}

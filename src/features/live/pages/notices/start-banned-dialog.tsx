/*
 * Explains to an anchor why they can't go live. A ban is first turned into a sentence and, if
 * there is one, the formatted time of its end; the sentence is then cut at that time so that it
 * can be drawn in a stronger style. Calls go through a SingleFlight keyed by the screen, so that a
 * page and a button asking together don't stack two notices.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import type { LiveBanPromptDto } from '@/core/network/api/live/live-user-living-room-data';
import { formatChineseDateTimeWithColonFromBackend } from '@/core/time/date-formats';
import type { ScreenContext } from '@/router/screen-context';
import { showNotice } from './notice-dialog';
import styles from './notice-dialog.module.css';

/** Why an anchor can't begin. `until` stands out in it. */
export function resolveLiveAnchorStartBannedMessage(ban: LiveBanPromptDto | null): {
  readonly text: string;
  readonly until: string | null;
} {
  const always = (text: string) => ({ text, until: null });
  // Comes first, so a permanent ban shows no date even if it carries an endTime.
  if (ban?.permanent)
    return always(
      pick(
        '你因违规行为被永久限制直播权限，封禁期间暂不支持开播，请遵守平台直播规范。',
        'Your live streaming privileges have been permanently restricted due to violations. Live streaming is not supported during the ban. Please follow platform rules.',
      ),
    );
  // No ban or no end time gives null here; without a formatted time, the general sentence at the
  // bottom is used.
  const until = formatChineseDateTimeWithColonFromBackend(ban?.endTime ?? null);
  if (until)
    return {
      text: pick(
        `你因违规行为被临时限制直播权限，将于 ${until} 解禁，封禁期间暂不支持开播，请遵守平台直播规范。`,
        `Your live streaming privileges have been temporarily restricted due to violations and will be lifted on ${until}. Live streaming is not supported during the ban. Please follow platform rules.`,
      ),
      until,
    };
  return always(
    pick(
      '你因违规行为被限制直播权限，封禁期间暂不支持开播，请遵守平台直播规范。',
      'Your live streaming privileges have been restricted due to violations. Live streaming is not supported during the ban. Please follow platform rules.',
    ),
  );
}

/** The page tells of a ban by itself, maybe while the anchor taps the button already. */
const notices = new SingleFlight<ScreenContext>();

export const showLiveAnchorStartBannedDialog = (
  screen: ScreenContext,
  ban: LiveBanPromptDto | null,
): Promise<void> => notices.run(screen, () => tellOfBan(screen, ban));

async function tellOfBan(screen: ScreenContext, ban: LiveBanPromptDto | null): Promise<void> {
  const { text, until } = resolveLiveAnchorStartBannedMessage(ban);
  // The time stands once in the sentence, so the split gives the text before and after it. Without
  // a time the whole sentence is before and after is ''. A wording that named the time twice would
  // lose its last part here.
  const [before = '', after = ''] = until ? text.split(until) : [text];
  await showNotice(screen, {
    title: pick('温馨提示', 'Friendly reminder'),
    children: (
      <p className={styles.text}>
        {before}
        {until && <span className={styles.strong}>{until}</span>}
        {after}
      </p>
    ),
  });
}

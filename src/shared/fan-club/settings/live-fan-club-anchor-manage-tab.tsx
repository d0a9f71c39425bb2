/*
 * Edits a club's name, notice and badge theme, and saves the three together. The settings passed
 * in only fill the fields at the start; from then on the two text controllers and the theme state
 * hold the draft. The badge samples follow that draft while the user types, with a level read from
 * the live room panel or the management tab. Saving checks the anchor id and the name first, then
 * leaves the request and the refreshing of other views to `saveClubSettings`.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { FanClubSettingsTabDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { r } from '@/uikit/foundation/design-units';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { LiveFanClubBottomBar } from '../cards/live-fan-club-bottom-bar';
import { FanClubClubNameValidator } from '../fan-club-club-name-validator';
import { fanClubLiveRoomPanelProvider } from '../fan-club-live-room-panel';
import { fanClubManageLevelTabProvider } from '../fan-club-management';
import { BadgeThemeOptions } from './badge-theme-options';
import styles from './live-fan-club-anchor-manage-tab.module.css';
import { saveClubSettings } from './save-club-settings';

export interface LiveFanClubAnchorManageTabProps {
  readonly anchorId: string;
  readonly settings: FanClubSettingsTabDto;
}

const NAME_LENGTH = 3;
/**
 * Used when the settings bring no limit of their own.
 */
const NOTICE_LENGTH = 200;

/** The form in which an anchor looks after their own club. Whatever page it stands in, it fills. */
export function LiveFanClubAnchorManageTab({ anchorId, settings }: LiveFanClubAnchorManageTabProps) {
  const screen = useScreen();
  const container = useContainer();
  // Made once per mount, so settings that are read again after a save don't overwrite what stands
  // in the fields.
  const [name] = useState(() => new TextEditingController(settings.clubName ?? ''));
  const [notice] = useState(() => new TextEditingController(settings.clubNotice ?? ''));
  const [themeId, selectTheme] = useState(settings.badgeThemeId);
  // Trimmed, so a field with nothing but spaces counts as empty and the samples fall back to the
  // saved name, then to each theme's own.
  const typedName = useTextEditing(name, ({ text }) => text.trim());
  // Becomes the bottom padding of the scroll view, so that the last fields can be scrolled clear
  // of the keyboard.
  const keyboard = useScreenMetrics(({ keyboardInset }) => keyboardInset);
  const liveLevel = useWatch(
    fanClubLiveRoomPanelProvider(anchorId),
    ({ data }) => data?.overview?.currentLevel,
  );
  // Second choice after the live level. The two are joined with `||`, so a 0 is passed over like a
  // missing value: live 0 and 4 here show 4, and with neither the samples show level 1.
  const level = useWatch(fanClubManageLevelTabProvider(anchorId), ({ data }) => data?.currentLevel);

  // While this runs the fields are inert, so the draft can't drift from what is being sent.
  const [isSaving, save] = useOneAtATime(async () => {
    // Written as a negation so that NaN is caught too: 'abc' and '0' both stop here, '12' goes on.
    if (!(Number(anchorId) >= 1)) return MvToast.show(screen, pick('保存功能即将上线', 'Save coming soon'));
    const refusal = refusalOf(name.text);
    if (refusal) return MvToast.show(screen, refusal);
    // The draft is read at the moment of saving, without outer spaces. '0' goes out when no theme
    // is chosen.
    const changed = {
      anchorId,
      badgeThemeId: themeId ?? '0',
      clubName: name.text.trim(),
      clubNotice: notice.text.trim(),
    };
    await saveClubSettings(container, changed);
    // The user may have left during the request; the message then has no screen to stand on. A
    // save that throws doesn't get this far.
    if (screen.isShown) MvToast.show(screen, pick('保存成功', 'Saved successfully'), { type: 'success' });
  });

  return (
    <div className={styles.form}>
      <MvScrollView className={styles.fields} style={{ paddingBottom: keyboard }} inert={isSaving}>
        <Label title={pick('自定义团名称', 'Custom club name')} hint={nameRule()} />
        <MvInput
          {...box}
          controller={name}
          maxLength={NAME_LENGTH}
          placeholder={pick('自定义团名称', 'Custom club name')}
        />
        <Label
          title={pick('团公告/简介', 'Notice / intro')}
          hint={pick('不超过200个字符(支持中英文、数字)', 'Up to 200 characters (Chinese, English, numbers)')}
        />
        <MvInput
          {...box}
          controller={notice}
          minLines={6}
          maxLines={8}
          maxLength={settings.noticeMaxLength ?? NOTICE_LENGTH}
          placeholder={pick('团公告/简介', 'Notice / intro')}
        />
        <Label
          title={pick('专属徽章设置', 'Exclusive badge')}
          hint={pick('选择成员昵称旁展示的徽章样式', 'Badge style shown next to member nicknames')}
        />
        <BadgeThemeOptions
          themes={settings.badgeThemeList}
          clubName={typedName || settings.clubName?.trim() || null}
          level={liveLevel || level || 1}
          selectedId={themeId}
          onSelect={selectTheme}
        />
      </MvScrollView>
      <LiveFanClubBottomBar label={pick('保存', 'Save')} busy={isSaving} onPressed={() => void save()} />
    </div>
  );
}

const box = { showBorder: false, fillColor: '#f4f5f9', borderRadius: r(8) };

function Label({ title, hint }: { readonly title: string; readonly hint: string }) {
  return (
    <div className={styles.label}>
      {title}
      <span className={styles.hint}>{hint}</span>
    </div>
  );
}

/**
 * Serves both as the hint above the field and as the refusal, so the two can't come to differ.
 */
const nameRule = () =>
  pick(
    '必须为3位中文，不含空格、数字及特殊符号',
    'Exactly 3 Chinese characters; no spaces, numbers or symbols',
  );

/** Null for a name that a club can have. */
function refusalOf(name: string): string | null {
  // Asked before the validator, so that an empty field gets its own message instead of the rule.
  if (!name.trim()) return pick('请填写该字段', 'This field is required');
  return FanClubClubNameValidator.isValid(name) ? null : nameRule();
}

/*
 * Lets an anchor search the members of a club and lists what is found. The search runs on the
 * members controller for that anchor, which other club pages use too, so the keyword is shared
 * state: submitting sets a search going there, and leaving the page refreshes the controller if a
 * keyword is still set. The list reads the same provider, so results reach it without passing
 * through this page's state.
 */
import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import type { FanClubMemberItemDto } from '@/core/network/api/fan-club/fan-club-dto';
import { useHandle } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { fanClubMembersControllerProvider } from '@/shared/fan-club/fan-club-members';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { h, r, sp, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-anchor-fan-club-member-search-page.module.css';

/** Finds members of the anchor's own club by name or number. */
export function MineAnchorFanClubMemberSearchPage({
  params: { anchorId },
}: Pick<PageProps<{ anchorId: string }>, 'params'>) {
  // The initialiser function makes one controller for the life of the page. Building it directly
  // in the body would give a new one on each render and lose the typed text.
  const [text] = useState(() => new TextEditingController());
  const [focus] = useState(() => new FocusNode());
  // Until the first submit the list is not mounted, because the shared controller may already hold
  // members that nobody searched for. It never goes back to false while the page lives.
  const [hasSearched, setSearched] = useState(false);
  const members = useHandle(fanClubMembersControllerProvider(anchorId));
  // The field has to be mounted before it can take focus, hence the wait for a frame. What
  // afterFrame returns becomes the cleanup of the effect.
  useEffect(() => afterFrame(() => focus.requestFocus()), [focus]);
  // The club's other pages show everybody again.
  useEffect(() => () => void (members.keyword && members.refreshSilently()), [members]);
  // Serves both the keyboard's search key and the button. Blanks at the ends are dropped, so "
  // anna " is searched as "anna"; an empty field is submitted as well, as an empty keyword.
  const submit = () => {
    setSearched(true);
    focus.unfocus();
    void members.search(text.text.trim());
  };
  // Used twice: as the placeholder in the field and as the text below it before the first search.
  const hint = pick('搜索成员昵称或ID', 'Search by nickname or ID');
  return (
    <MvAppScaffold
      title={pick('真爱团成员搜索', 'Search Fan Club Members')}
      backgroundMode="mineAnchorCenter"
      body={
        <div className={styles.page}>
          <search className={styles.bar}>
            <div className={styles.field}>
              <MvSvg icon={AppSvgIcon.mallSearch} size={w(16)} color="#9e9e9e" />
              <AppEditableTextField
                controller={text}
                focusNode={focus}
                hintText={hint}
                hintStyle={{ color: '#a6a6a6' }}
                style={{ fontSize: sp(14) }}
                textInputAction="search"
                onSubmitted={submit}
              />
            </div>
            <MvTapSurface className={styles.submit} onTap={submit}>
              {pick('搜索', 'Search')}
            </MvTapSurface>
          </search>
          {hasSearched ? (
            <MvPagedList
              list={fanClubMembersControllerProvider(anchorId)}
              expectedHeight={86}
              emptyView={<EmptyView message={pick('暂无结果', 'No results')} />}
              itemBuilder={(member: FanClubMemberItemDto) => <MineAnchorFanClubMemberRow member={member} />}
            />
          ) : (
            <p className={styles.hint}>{hint}</p>
          )}
        </div>
      }
    />
  );
}

/**
 * Parts without a value are left out of the row. The name falls back to the user ID when it is
 * empty, and the level to a plain number, 0 if missing, when there is no badge image.
 */
function MineAnchorFanClubMemberRow({ member }: { readonly member: FanClubMemberItemDto }) {
  const { userId, nickName, joinTime, memberTags, totalContributionAmount: gifts } = member;
  // Compared with null below instead of tested for truth, so that a count of 0 is still shown as 0
  // days.
  const days = member.continuousActiveDays;
  return (
    <div className={styles.row}>
      <MvAvatar url={member.avatarUrl ?? ''} size={r(42)} />
      <div className={styles.member}>
        <div className={styles.name}>
          <span>{nickName || pick(`用户ID:${userId}`, `User ID: ${userId}`)}</span>
          {memberTags && <span className={styles.tag}>{memberTags}</span>}
        </div>
        {joinTime && <small>{pick(`${joinTime}加入`, `Joined ${joinTime}`)}</small>}
        {(gifts || days !== null) && (
          <div className={styles.notes}>
            {gifts && <span>{pick(`累计礼物: ${gifts}`, `Total gifts: ${gifts}`)}</span>}
            {days !== null && <span>{pick(`签到天数: ${days}天`, `Check-in days: ${days}`)}</span>}
          </div>
        )}
      </div>
      {member.levelBadgeUrl ? (
        <MvNetImage url={member.levelBadgeUrl} height={h(20)} fit="contain" />
      ) : (
        <b className={styles.level}>{member.currentLevel ?? 0}</b>
      )}
    </div>
  );
}

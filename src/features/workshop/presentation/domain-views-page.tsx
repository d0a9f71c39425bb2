/*
 * Lays out shared views in named sections, filled from one set of seeded content. The page watches
 * that content, picks the sections by the show parameter and calls each with the whole of it. Some
 * sections bend the data by position to bring out edge cases, such as a missing title or a long
 * name, and others open real screens or change the muted and unwanted ids. Taps that have no
 * purpose here share one empty handler.
 */
import { type ReactNode, useState } from 'react';
import { formatReadableCount } from '@/core/format/format-readable-count';
import { HexColorParser } from '@/core/format/hex-color-parser';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import { MineAnchorLevelBadge } from '@/shared/badges/mine-anchor-level-badge';
import { MvGenderBadge } from '@/shared/badges/mv-gender-badge';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { DramaCard } from '@/shared/content-cards/drama-card';
import { episodeCountText } from '@/shared/content-cards/episode-count-text';
import { HotLiveRoomGrid } from '@/shared/content-cards/hot-live-room-grid';
import { LiveCard } from '@/shared/content-cards/live-card';
import { SearchDramaResultCard } from '@/shared/content-cards/search-drama-result-card';
import { SearchLiveRoomResultCard } from '@/shared/content-cards/search-live-room-result-card';
import { SearchMatchedUserItem } from '@/shared/content-cards/search-matched-user-item';
import { SearchProductResultCard } from '@/shared/content-cards/search-product-result-card';
import { FanClubListEmptyBody } from '@/shared/fan-club/fan-club-list-empty-body';
import { DEFAULT_FAN_CLUB_TAG_COLOR, LiveFanClubTag } from '@/shared/fan-club/live-fan-club-tag';
import { SharedMallProductCard } from '@/shared/mall/shared-mall-product-card';
import { confirmAndMuteLiveChatUser } from '@/shared/moderation/confirm-and-mute-live-chat-user';
import { dramaNotInterestedIdsProvider } from '@/shared/moderation/drama-not-interested-ids';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { UserDynamicActionFooter } from '@/shared/user-activity/user-dynamic-action-footer';
import { UserDynamicsCard } from '@/shared/user-activity/user-dynamics-card';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import styles from './domain-views-page.module.css';
import { type SeededContent, seededContentProvider } from './seeded-content';

/**
 * Every section gets the whole content and takes from it what it needs, so the page can treat them
 * all alike.
 */
type Section = (content: SeededContent) => ReactNode;

/**
 * The keys are what show is compared with, and they also end up in data-section. Most entries
 * return an element, which gives the section a component of its own for its hooks. Badges is
 * called directly while the page renders, which works because it has no hooks; with any, it would
 * need to be wrapped like the others.
 */
const sections: Readonly<Record<string, Section>> = {
  tags: (content) => <Tags {...content} />,
  badges: Badges,
  rooms: (content) => <Rooms {...content} />,
  products: (content) => <Products {...content} />,
  dramas: (content) => <Dramas {...content} />,
  search: (content) => <SearchResults {...content} />,
  posts: (content) => <Posts {...content} />,
  moderation: (content) => <Moderation {...content} />,
  chat: (content) => <Chat {...content} />,
};

const nothing = () => {};

/**
 * The views that several features show, with the service's people, clubs, rooms and products, in each of their states.
 * With the name of a section it shows that one alone.
 */
export function DomainViewsPage({ params: { show } }: { readonly params: { readonly show?: string } }) {
  const content = useWatch(seededContentProvider);
  // Without show each name is compared with itself and all sections stay. With chat only that one
  // is left, and with an unknown name none.
  const shown = Object.entries(sections).filter(([name]) => name === (show ?? name));
  // The three checks do not exclude one another: content that is still held stays visible beside
  // an error or a loading indicator.
  return (
    <MvAppScaffold title={pick('业务组件', 'Domain views')} backgroundColor="#f1f2f6">
      {content.status === 'error' && String(content.error)}
      {content.status === 'loading' && <MvLoadingIndicator />}
      {content.data &&
        shown.map(([name, section]) => (
          <section key={name} className={styles.section} data-section={name}>
            {section(content.data as SeededContent)}
          </section>
        ))}
    </MvAppScaffold>
  );
}

function Tags({ clubs }: SeededContent) {
  // The club's colour may be null, so the default colour goes to the parser along with it.
  const colour = (text: string | null) => HexColorParser.parse(text, DEFAULT_FAN_CLUB_TAG_COLOR);
  // From a single letter to a long name, with an emoji and an empty one among them. They serve as
  // React keys too, so each must differ from the rest.
  const names = ['a', 'WAVES', 'Night Owls Club', '星光🍬', '一个名字很长很长的真爱团', ''];
  // The first row has up to twelve clubs as the service gives them. The second has the made-up
  // names, with levels of one to four digits: positions 0 to 5 give 1, 10, 100, 1000, 1 and 10.
  // Every other tag, beginning with the first, has adaptiveScale on, so both ways stand side by
  // side.
  return (
    <>
      <div className={styles.row}>
        {clubs.slice(0, 12).map(({ clubName, clubCurrentLevel, badgeThemeColor }) => (
          <LiveFanClubTag
            key={clubName}
            levelText={String(clubCurrentLevel)}
            clubName={clubName ?? ''}
            color={colour(badgeThemeColor)}
          />
        ))}
      </div>
      <div className={styles.row}>
        {names.map((name, at) => (
          <LiveFanClubTag
            key={name}
            levelText={String(10 ** (at % 4))}
            clubName={name}
            color={DEFAULT_FAN_CLUB_TAG_COLOR}
            adaptiveScale={at % 2 === 0}
          />
        ))}
      </div>
      <FanClubListEmptyBody message={pick('暂无团成员～', 'No members yet~')} />
    </>
  );
}

function Badges() {
  // An anchor may have no level at all, so null is tried beside 0; as keys they become different
  // strings and do not clash. The last gender badge repeats 2 at another size and stands outside
  // the list, where it needs no key.
  return (
    <>
      <div className={styles.row}>
        {[0, 1, 8, 15, 27, 39, 60, 99].map((level) => (
          <MvUserLevelBadge key={level} level={level} />
        ))}
      </div>
      <div className={styles.row}>
        {[null, 0, 1, 9, 16, 30].map((level) => (
          <MineAnchorLevelBadge key={level} level={level} />
        ))}
      </div>
      <div className={styles.row}>
        {[0, 1, 2].map((gender) => (
          <MvGenderBadge key={gender} gender={gender} />
        ))}
        <MvGenderBadge gender={2} size={24} />
      </div>
    </>
  );
}

function Rooms({ rooms }: SeededContent) {
  const screen = useScreen();
  // The seeded rooms open for real, and the cover already known goes along with the room id. The
  // two cards below them have neither pictures nor a title and differ only in their badge, which
  // shows the card at its barest.
  return (
    <>
      <HotLiveRoomGrid
        rooms={rooms}
        onRoomTap={({ roomId, coverImg }) =>
          void AppRouteFacade.pushLiveRoom(screen, roomId, { coverUrl: coverImg })
        }
      />
      <div className={styles.grid}>
        {(['top1', 'none'] as const).map((badge) => (
          <LiveCard
            key={badge}
            coverUrl=""
            avatarUrl=""
            anchorName="星期八"
            title=""
            viewCount="123456"
            badge={badge}
            colorPreset="purple"
            onTap={nothing}
          />
        ))}
      </div>
    </>
  );
}

function Products({ products }: SeededContent) {
  // Positions count from 0. The second product has no sales, the third loses its title and leaves
  // the card its fallbackTitle, and the fourth loses its picture. The prices gain 0, 0.05 or 0.10
  // in turn, so a price of 6 is seen as 6, 6.05 and 6.1, with and without decimals.
  return (
    <div className={styles.grid}>
      {products.map(({ prodId, pic, prodName, brief, price, soldNum }, at) => (
        <SharedMallProductCard
          key={prodId}
          product={{
            id: prodId,
            imageUrl: at === 3 ? '' : pic,
            title: at === 2 ? '' : prodName,
            fallbackTitle: brief,
            price: price + (at % 3) / 20,
            soldCount: at === 1 ? 0 : soldNum,
          }}
        />
      ))}
    </div>
  );
}

function Dramas({ dramas }: SeededContent) {
  const screen = useScreen();
  // At most four cards, with covers a little narrower than they are high in proportion: 110 to 150
  // is about 0.73. A tap opens the drama by its videoId.
  return (
    <div className={styles.grid}>
      {dramas.slice(0, 4).map(({ videoId, videoName, coverUrl, episode }) => (
        <DramaCard
          key={videoId}
          coverUrl={coverUrl}
          coverAspectRatio={110 / 150}
          title={videoName}
          subtitle={episodeCountText(episode)}
          onTap={() => void AppRouteFacade.pushDramaDetail(screen, videoId)}
        />
      ))}
    </div>
  );
}

function SearchResults({ rooms, products, dramas }: SeededContent) {
  // The content has no list of people, so the matched users are the anchors of the rooms, keyed by
  // room. Below them up to two rooms, two products and two dramas share one grid, which puts the
  // three kinds of card next to each other. None of them leads anywhere.
  return (
    <>
      <div className={styles.people}>
        {rooms.map(({ roomId, anchorAvatar, anchorNickName }) => (
          <SearchMatchedUserItem
            key={roomId}
            avatarUrl={anchorAvatar}
            nickname={anchorNickName}
            onTap={nothing}
          />
        ))}
      </div>
      <div className={styles.grid}>
        {rooms.slice(0, 2).map(({ roomId, coverImg, anchorAvatar, anchorNickName, heat }) => (
          <SearchLiveRoomResultCard
            key={roomId}
            coverUrl={coverImg}
            avatarUrl={anchorAvatar}
            name={anchorNickName}
            heatText={String(heat)}
            liveStatusText={pick('直播中', 'Live')}
            onTap={nothing}
          />
        ))}
        {products.slice(0, 2).map(({ prodId, pic, prodName, price, soldNum }) => (
          <SearchProductResultCard
            key={prodId}
            imageUrl={pic}
            name={prodName}
            price={price}
            secondaryText={pick(`已售${formatReadableCount(soldNum)}`, `${soldNum} sold`)}
            onTap={nothing}
          />
        ))}
        {dramas.slice(0, 2).map(({ videoId, coverUrl, videoName, episode }) => (
          <SearchDramaResultCard
            key={videoId}
            coverUrl={coverUrl}
            title={videoName}
            subtitle={episodeCountText(episode)}
            onTap={nothing}
          />
        ))}
      </div>
    </>
  );
}

/** One post for each number of pictures, the first with the words of all. */
function Posts({ posts }: SeededContent) {
  // The pictures of all posts form one pool, so a post can show more than it has itself. An empty
  // coverUrl falls back to url as well, which ?? would not do.
  const pictures = posts.flatMap(({ mediaList }) => mediaList.map(({ coverUrl, url }) => coverUrl || url));
  const words = posts.map(({ content }) => content).join('\n');
  // Each number is how many pictures a post asks for, and its slice starts at twice its position:
  // the third asks for 3 and gets pictures 4 to 6, the fourth asks for 4 and gets 6 to 9. Slices
  // may overlap, and they come out shorter when the pool runs dry. With fewer than five posts the
  // missing ones render nothing.
  return [1, 0, 3, 4, 10].map((count, at) => {
    const post = posts[at];
    return (
      post && (
        <Post
          key={post.postId}
          post={{
            id: post.postId,
            avatarUrl: post.authorAvatarUrl,
            nickname: post.authorNickName,
            textContent: at === 0 ? words : post.content,
            imageUrls: pictures.slice(at * 2, at * 2 + count),
            level: post.level,
          }}
          createdAt={post.createdAt}
          likes={post.likeCount}
        />
      )
    );
  });
}

function Post({
  post,
  createdAt,
  likes,
}: {
  /**
   * Taken from the props of the card, so a change to what it expects shows up here as a type
   * error.
   */
  readonly post: Parameters<typeof UserDynamicsCard>[0]['post'];
  readonly createdAt: Date | null;
  readonly likes: number;
}) {
  // Lives in this component alone. Nothing is sent to the service, and the like is gone after
  // unmounting.
  const [liked, setLiked] = useState(false);
  // The like is added on top of the given count: 12 becomes 13 when liked and 12 again when it is
  // taken back. A post with exactly four pictures is shown busy, so one in the series has that
  // state provided the pool is large enough.
  return (
    <div className={styles.post}>
      <UserDynamicsCard
        post={post}
        onAvatarTap={nothing}
        footer={
          <UserDynamicActionFooter
            publishTime={createdAt}
            likeCount={likes + Number(liked)}
            liked={liked}
            busy={post.imageUrls.length === 4}
            onLikeTap={() => setLiked(!liked)}
          />
        }
      />
    </div>
  );
}

function Moderation({ rooms, dramas }: SeededContent) {
  const screen = useScreen();
  const muted = useWatch(mutedProfileIdsProvider);
  const unwanted = useWatch(dramaNotInterestedIdsProvider);
  // The ids above are watched to render from; this handle is for changing them.
  const marks = useHandle(dramaNotInterestedIdsProvider);
  // The first room whose anchor is not muted yet. Once the muting is in the watched set, the next
  // render moves on to another anchor, and when none is left the button goes away. The drama below
  // follows the same rule with the unwanted ids.
  const room = rooms.find(({ anchorUserId }) => !muted.has(anchorUserId));
  const drama = dramas.find(({ videoId }) => !unwanted.has(videoId));
  // Muting goes through a function that needs the screen, while a drama is marked directly on the
  // handle. The counts at the end cover the whole sets, including ids that do not occur in the
  // seeded content.
  return (
    <div className={styles.column}>
      {room && (
        <MvButton
          size="small"
          label={pick(`屏蔽 ${room.anchorNickName}`, `Mute ${room.anchorNickName}`)}
          onPressed={() => void confirmAndMuteLiveChatUser(screen, room.anchorUserId)}
        />
      )}
      {drama && (
        <MvButton
          size="small"
          label={pick(`不想再看《${drama.videoName}》`, `Not interested in ${drama.videoName}`)}
          onPressed={() => void marks.markNotInterested(drama.videoId)}
        />
      )}
      {pick(
        `屏蔽了 ${muted.size} 人，${unwanted.size} 部短剧不再推荐`,
        `${muted.size} muted, ${unwanted.size} dramas not recommended`,
      )}
    </div>
  );
}

/**
 * Far more lines than there need be clubs or posts, as both lists are gone through again and
 * again.
 */
const LINES = 200;

/** A chat in which every speaker is in a club: what the tags are measured in. */
function Chat({ clubs, posts }: SeededContent) {
  return (
    <div className={styles.chat}>
      {Array.from({ length: LINES }, (_, at) => {
        // Wraps around at the end of the list: with 12 clubs, position 13 takes the club at 1. For
        // an empty list the remainder is NaN and the lookup gives undefined.
        const club = clubs[at % clubs.length];
        const post = posts[at % posts.length];
        // A line needs both a club and a post, so with either list empty the chat has no lines.
        // The tag levels run from 1 to 20 and start over, which mixes one and two digits, and the
        // text is cut after 40 characters to keep the lines short.
        return (
          club &&
          post && (
            // biome-ignore lint/suspicious/noArrayIndexKey: Lines of a chat never change places.
            <div key={at}>
              <MvUserLevelBadge level={post.level} />
              <LiveFanClubTag
                levelText={String(1 + (at % 20))}
                clubName={club.clubName ?? ''}
                color={club.badgeThemeColor ?? DEFAULT_FAN_CLUB_TAG_COLOR}
              />
              <b>{post.authorNickName}</b> {post.content.slice(0, 40)}
            </div>
          )
        );
      })}
    </div>
  );
}

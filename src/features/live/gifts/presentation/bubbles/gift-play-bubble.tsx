/*
 * Draws the bubble of one slot and leaves its later changes to `BubbleMotion`. The component keeps
 * the slot it began with and listens to the play manager for the current one with the same
 * `slotId`, which it passes on to be written to the elements. Only the icon follows the manager by
 * a render of its own, because a picture can be put on a slot after it is shown.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { r, sp, w } from '@/uikit/foundation/design-units';
import { useInVisit } from '../../../room/visit/use-visit';
import { isRemoteGiftIconUrl } from '../../domain/gift-icon-url';
import type { GiftPlaySlot } from '../../domain/gift-tracks';
import { giftPlayManagerProvider } from '../play/gift-play-manager';
import { BubbleMotion } from './bubble-motion';
import styles from './gift-play-bubble.module.css';

/** Who gives what. Drawn once; its count and its ways are written to the elements. */
export function GiftPlayBubble({ slot }: { readonly slot: GiftPlaySlot }) {
  const container = useContainer();
  // Later values of the prop are ignored. This also keeps the effect below from running anew,
  // which would make a `BubbleMotion` that knows of no earlier slot and starts the entry again.
  const [first] = useState(slot);
  const entry = useRef<HTMLDivElement>(null);
  const exit = useRef<HTMLDivElement>(null);
  const count = useRef<HTMLDivElement>(null);
  const number = useRef<HTMLSpanElement>(null);

  // Runs before the browser paints, so the bubble need not be seen at its resting place before its
  // entry is set up.
  useLayoutEffect(() => {
    const motion = new BubbleMotion({
      entry: entry.current as HTMLElement,
      exit: exit.current as HTMLElement,
      count: count.current as HTMLElement,
      number: number.current as HTMLElement,
    });
    return container.listen(
      giftPlayManagerProvider,
      ({ slots }) => {
        const now = slots.find(({ slotId }) => slotId === first.slotId);
        // A slot that has left the tracks is not found, and the elements then stay as they were
        // last set.
        if (now) motion.show(now);
      },
      { immediate: true },
    );
  }, [container, first]);

  // Entry and exit each animate opacity and transform and hold their last frame, so they need an
  // element each; on one, the later would override the other. The number has no children here, as
  // its text is written from outside React.
  return (
    <div ref={entry} className={`${styles.bubble} ${first.trackIndex > 0 ? styles.upper : ''}`}>
      <div ref={exit} className={styles.row}>
        <GiftBubbleCard slot={first} />
        <div ref={count} className={styles.count} hidden>
          <MvSvg icon={AppSvgIcon.liveX} size={sp(10)} color="#fff" />
          <span ref={number} className={styles.number} />
        </div>
      </div>
    </div>
  );
}

/**
 * Gets the first slot, which is enough: sender and gift stay the same as long as a slot lives. A
 * name of nothing but blanks falls back to a general word.
 */
function GiftBubbleCard({ slot: { slotId, sender, gift } }: { readonly slot: GiftPlaySlot }) {
  return (
    <div className={styles.card}>
      <MvAvatar url={sender.avatar ?? ''} size={r(34)} />
      <div className={styles.texts}>
        <div className={styles.name}>{sender.name.trim() || pick('观众', 'Guest')}</div>
        <div className={styles.sent}>
          {pick('送', 'sent ')}
          <span className={styles.gift}>{gift.name.trim() || pick('礼物', 'Red envelope')}</span>
        </div>
      </div>
      <GiftIcon slotId={slotId} />
    </div>
  );
}

/** The only thing of a bubble that may come later. */
function GiftIcon({ slotId }: { readonly slotId: string }) {
  // Looked up by `slotId`, since the slot given to the card is the first one and may still lack
  // its picture.
  const url = useInVisit(
    giftPlayManagerProvider,
    ({ slots }) => slots.find((slot) => slot.slotId === slotId)?.giftIconUrl ?? null,
  );
  // Stands in when there is no remote picture, and also serves the image as its placeholder and
  // error view.
  const plain = <MvSvg icon={AppSvgIcon.gift} size={w(24)} color="#fff" />;
  return (
    <div className={styles.icon}>
      {isRemoteGiftIconUrl(url) ? (
        <MvNetImage
          url={url}
          width={w(32)}
          height={w(32)}
          fit="contain"
          placeholder={plain}
          errorView={plain}
        />
      ) : (
        plain
      )}
    </div>
  );
}

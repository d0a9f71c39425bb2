import { type RefObject, useEffect, useState } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { useScreenMetrics } from '@/uikit/foundation/screen-metrics';
import { avatarOf } from '../identity/avatar-of';
import styles from './mini-avatar.module.css';

export interface MiniAvatarProps {
  readonly profile: CurrentUserProfile | null;
  /** Where the large one ends, and the bar that it goes under. */
  readonly end: RefObject<HTMLElement | null>;
  readonly bar: RefObject<HTMLElement | null>;
}

/** Takes the large picture's place in the top bar, once that has gone under it. */
export function MiniAvatar({ profile, end, bar }: MiniAvatarProps) {
  const screen = useScreen();
  const isGuest = useWatch(currentUserIdProvider, (id) => id === null);
  const [isShown, setShown] = useState(false);
  const height = useScreenMetrics((metrics) => metrics.height);
  // biome-ignore lint/correctness/useExhaustiveDependencies: The bar is as high as the screen has it.
  useEffect(() => {
    const mark = end.current as HTMLElement;
    const covered = bar.current?.offsetHeight ?? 0;
    const watching = new IntersectionObserver(
      (entries) => {
        const [last] = entries.slice(-1);
        // A page that is hidden says of everything that it can't be seen.
        if (last && mark.checkVisibility())
          setShown(last.boundingClientRect.bottom <= (last.rootBounds?.top ?? 0));
      },
      { root: mark.offsetParent?.parentElement, rootMargin: `${-covered}px 0px 0px 0px` },
    );
    watching.observe(mark);
    return () => watching.disconnect();
  }, [end, bar, height]);
  return (
    <div className={isShown ? `${styles.avatar} ${styles.shown}` : styles.avatar}>
      <MvAvatar
        url={avatarOf(profile)}
        size={w(28)}
        backgroundColor="#f5f6fa"
        enablePreview
        {...(isGuest && { onTap: () => void AppRouteFacade.pushLogin(screen) })}
      />
    </div>
  );
}

import { type RefObject, startTransition, useEffect, useMemo, useRef, useState } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import type { ChatMessage } from '../domain/chat-message';
import { isMuted } from '../domain/compose-chat';
import { viewLimits } from '../domain/room-limits';

type Lines = readonly ChatMessage[];

/** How far from the newest line still counts as at it. */
const NEAR = 1;

/**
 * Which lines of a scroller stand on the page, the newest first. Whoever is at the end sees the newest ones, and few. Whoever
 * scrolls back finds all the lines of that moment, which neither leave nor get any longer until they are back at the end.
 */
export function useReadingBack(
  scroller: RefObject<HTMLElement | null>,
  newest: Lines,
  newestRows: number,
): Lines {
  const [reading, read] = useState<{ readonly lines: Lines; readonly count: number } | null>(null);
  const now = useRef({ newest, newestRows, isReading: false });
  Object.assign(now.current, { newest, newestRows });

  useEffect(() => {
    const element = scroller.current as HTMLElement;
    let isHeld = false;
    const judge = () => {
      const isAway = element.scrollTop < -NEAR;
      const { isReading, newest, newestRows } = now.current;
      if (isAway === isReading || (isReading && isHeld)) return;
      now.current.isReading = isAway;
      read(isAway ? { lines: newest, count: newestRows } : null);
    };
    const letGo = () => {
      isHeld = false;
      judge();
    };
    const stop = new AbortController();
    const how = { passive: true, signal: stop.signal };
    element.addEventListener('scroll', judge, how);
    element.addEventListener(
      'touchstart',
      ({ target }) => {
        isHeld = true;
        // The line under the finger may leave the page meanwhile, and then it alone hears of the finger's end.
        for (const end of ['touchend', 'touchcancel'])
          target?.addEventListener(end, letGo, { ...how, once: true });
      },
      how,
    );
    // Whoever comes in is announced beneath the lines, which hang from their foot.
    const footOf = (box: HTMLElement | null) => box?.getBoundingClientRect().bottom ?? 0;
    const beneath = () => footOf(element.parentElement) - footOf(element);
    let taken = beneath();
    const sizes = new ResizeObserver(() => {
      const before = taken;
      taken = beneath();
      if (now.current.isReading) element.scrollTop += before - taken;
    });
    sizes.observe(element);
    return () => {
      stop.abort();
      sizes.disconnect();
    };
  }, [scroller]);

  useEffect(() => {
    if (!reading || reading.count >= reading.lines.length) return;
    const more = () => read((now) => now && { ...now, count: now.count + viewLimits.olderRowsAFrame });
    const frame = requestAnimationFrame(() => startTransition(more));
    return () => cancelAnimationFrame(frame);
  }, [reading]);

  // Whoever says something wants to see it. What couldn't be sent goes again, and says nothing new.
  const saidAt = newest.find(({ isSelf }) => isSelf)?.createdAt ?? 0;
  const lastSaidAt = useRef(saidAt);
  useEffect(() => {
    if (saidAt <= lastSaidAt.current) return;
    lastSaidAt.current = saidAt;
    if (now.current.isReading) scroller.current?.scrollTo({ top: 0 });
  }, [saidAt, scroller]);

  const muted = useWatch(mutedProfileIdsProvider);
  return useMemo(
    () =>
      reading
        ? reading.lines.slice(0, reading.count).filter((line) => !isMuted(line, muted))
        : newest.slice(0, newestRows),
    [reading, newest, newestRows, muted],
  );
}

import { useEffect, useRef } from 'react';
import { useScreen } from '@/router/use-screen';
import { useRoom } from '../../room/state/use-room';
import { showLiveAnchorStartBannedDialog } from '../notices/start-banned-dialog';

/** Tells an anchor who may not be live at once, each ban a single time. */
export function useBanNotice(): void {
  const screen = useScreen();
  const ban = useRoom(({ ownRoom }) => ownRoom?.banPromptDto ?? null);
  const shown = useRef<string | null>(null);
  useEffect(() => {
    const key = ban && (ban.punishId ?? `${ban.startTime?.getTime() ?? 0}-${ban.endTime?.getTime() ?? 0}`);
    const isNew = key !== null && key !== shown.current;
    shown.current = key;
    if (ban && isNew) void showLiveAnchorStartBannedDialog(screen, ban);
  }, [screen, ban]);
}

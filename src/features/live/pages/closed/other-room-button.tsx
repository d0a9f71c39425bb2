import { useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { useOnTop, useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { h, r } from '@/uikit/foundation/design-units';
import { leaveRoomPage } from '../../session/leave-room';

const SECONDS = 9;

/**
 * Leads away from a broadcast that is over, after some seconds by itself. It waits while something lies over the page: that
 * goes with it, and may be a report that the viewer is writing.
 */
export function OtherRoomButton() {
  const screen = useScreen();
  const isOnTop = useOnTop();
  const [left, setLeft] = useState(SECONDS);
  useEffect(() => {
    if (!isOnTop) return;
    if (left === 0) return leaveRoomPage(screen);
    return clock.after(1000, () => setLeft(left - 1));
  }, [screen, isOnTop, left]);
  return (
    <MvButton
      size="small"
      height={h(40)}
      backgroundColor="#ff0c7133"
      foregroundColor="#fff"
      style={{ radius: r(30) }}
      label={pick(`前往其他房间(${left}s)`, `Go to another room (${left}s)`)}
      onPressed={() => leaveRoomPage(screen)}
    />
  );
}

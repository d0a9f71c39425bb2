import { useEffect } from 'react';
import { useContainer } from '@/core/state/react-binding';
import { screenAwakeProvider } from '@/shared/device/screen-awake';
import { softInputModeServiceProvider } from '@/shared/device/soft-input-mode-service';
import { useSystemBarStyle } from '@/uikit/foundation/system-bars';

/** What a room's page asks of the phone: it stays lit, and the keyboard lies over the picture. */
export function useRoomScreen(): void {
  const container = useContainer();
  useSystemBarStyle('lightContent');
  useEffect(() => {
    const letSleep = container.handle(screenAwakeProvider).hold();
    const letResize = container.handle(softInputModeServiceProvider).holdKeyboardOverlay();
    return () => {
      letSleep();
      letResize();
    };
  }, [container]);
}

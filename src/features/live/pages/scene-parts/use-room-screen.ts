import { useEffect } from 'react';
import { useContainer } from '@/core/state/react-binding';
import { screenAwakeProvider } from '@/shared/device/screen-awake';
import { softInputModeServiceProvider } from '@/shared/device/soft-input-mode-service';
import { logFailure } from '@/shared/media/live/native-code';
import { useSystemBarStyle } from '@/uikit/foundation/system-bars';

/** What a room's page asks of the phone: it stays lit, and the keyboard lies over the picture. */
export function useRoomScreen(): void {
  const container = useContainer();
  useSystemBarStyle('lightContent');
  useEffect(() => {
    const letSleep = container
      .handle(screenAwakeProvider)
      .hold((error, isAwake) =>
        logFailure(`[LiveSessionDisplayGuard] ${isAwake ? '启用' : '关闭'}常亮失败`, error),
      );
    const letResize = container.handle(softInputModeServiceProvider).holdKeyboardOverlay();
    return () => {
      letSleep();
      letResize();
    };
  }, [container]);
}

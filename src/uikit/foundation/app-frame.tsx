import { type CSSProperties, type ReactNode, useLayoutEffect, useRef } from 'react';
import './theme/theme-tokens.css';
import './app-frame.css';
import './emoji-font.css';
import './english-quotes.css';
import { measureScreen } from './measure-screen';
import type { MvThemeName } from './theme/theme-tokens';

export interface AppFrameProps {
  readonly theme?: MvThemeName;
  readonly style?: CSSProperties;
  readonly children: ReactNode;
}

/** Stands once at the page's root. All that the app draws is inside, and sizes itself by this frame. */
export function AppFrame({ theme = 'light', style, children }: AppFrameProps) {
  return (
    <div className="mv-frame" data-mv-theme={theme} style={style}>
      <div className="mv-screen">
        <SafeArea />
        {children}
      </div>
    </div>
  );
}

/** Measures the frame. It comes first, so that the metrics are known when the layout effects of the rest run. */
function SafeArea() {
  const area = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => (area.current ? measureScreen(area.current) : undefined), []);
  return <div ref={area} className="mv-safe-area" />;
}

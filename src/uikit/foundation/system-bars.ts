/**
 * How the system draws its own bars over the app: the clock, the signs and the home indicator. Whatever is seen asks for
 * what can be read on it. The newest wish holds; when it is taken back, the one before it does.
 */
import { useEffect } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { useCovered } from '@/router/use-screen';
import { themeModeProvider } from './theme/theme-mode';

export type SystemBarStyle = 'lightContent' | 'darkContent';

class SystemBars {
  private wishes: readonly { readonly style: SystemBarStyle }[] = [];
  private told: SystemBarStyle | null = null;
  private tell: (style: SystemBarStyle) => void = () => {};

  /** Answers how to take the wish back. */
  ask(style: SystemBarStyle): () => void {
    const wish = { style };
    this.wishes = [...this.wishes, wish];
    this.changed();
    return () => {
      this.wishes = this.wishes.filter((other) => other !== wish);
      this.changed();
    };
  }

  /** Whoever can reach the system's bars hears what holds now, and every change. */
  connect(tell: (style: SystemBarStyle) => void): void {
    this.tell = tell;
    this.told = null;
    this.changed();
  }

  /** One page's wish goes and the next one's comes in the same moment, and only that one counts. */
  private changed(): void {
    queueMicrotask(() => {
      const style = this.wishes.at(-1)?.style ?? null;
      if (style === null || style === this.told) return;
      this.told = style;
      this.tell(style);
    });
  }
}

export const systemBars = new SystemBars();

/** Keeps the system's bars readable on this page for as long as it is the one that is seen; by the theme unless given. */
export function useSystemBarStyle(style?: SystemBarStyle): void {
  const byTheme = useWatch(themeModeProvider, (theme) => (theme === 'dark' ? 'lightContent' : 'darkContent'));
  const isCovered = useCovered();
  const wanted = style ?? byTheme;
  useEffect(() => (isCovered ? undefined : systemBars.ask(wanted)), [wanted, isCovered]);
}

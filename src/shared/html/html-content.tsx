import { type CSSProperties, useEffect, useLayoutEffect, useRef } from 'react';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { navigationEngineProvider } from '../navigation/navigation-engine';
import { UriValidator } from '../navigation/protocol/uri-validator';
import styles from './html-content.module.css';
import { sanitizeHtml } from './sanitize-html';

export interface HtmlContentProps {
  /** As the service sends it; plain text keeps its lines. */
  readonly html: string;
  readonly style?: CSSProperties;
  /** In place of following a link as every other link of the app. */
  readonly onLink?: (address: string) => void;
  /** Changes the cleaned document before it is drawn. Give the same function each time. */
  readonly prepare?: (content: DocumentFragment) => void;
}

/** A document that the service keeps: an agreement, a notice, an instruction. */
export function HtmlContent({ html, style, onLink, prepare }: HtmlContentProps) {
  const screen = useScreen();
  const root = useRef<HTMLDivElement>(null);
  const follow = useRef<(address: string) => void>(() => {});
  follow.current = onLink ?? ((address) => followLink(screen, address));

  useLayoutEffect(() => {
    const content = sanitizeHtml(html);
    root.current?.classList.toggle(styles.plain as string, content.childElementCount === 0);
    prepare?.(content);
    root.current?.replaceChildren(content);
  }, [html, prepare]);

  useEffect(() => {
    const element = root.current as HTMLElement;
    const click = (event: MouseEvent) => {
      const address = (event.target as Element).closest('a')?.getAttribute('href') ?? null;
      if (address === null) return;
      // The browser would leave the app for it, or load the app anew.
      event.preventDefault();
      try {
        if (address.startsWith('#'))
          placeIn(element, address.slice(1))?.scrollIntoView({ behavior: 'smooth' });
        else if (address) follow.current(address);
      } catch (error) {
        Log.w('[HtmlContent] 文档中的链接无法识别', error);
      }
    };
    element.addEventListener('click', click);
    return () => element.removeEventListener('click', click);
  }, []);

  return <div ref={root} className={styles.content} style={style} />;
}

function followLink({ container }: ScreenContext, address: string): void {
  const uri = UriValidator.normalizeWebLink(address);
  void container.read(navigationEngineProvider).navigate({ uri, source: 'document' });
}

/** Names have got a prefix, so that they stay the document's own. */
function placeIn(content: HTMLElement, name: string): Element | undefined {
  const known = `user-content-${decodeURIComponent(name)}`;
  return [...content.querySelectorAll('[id], [name]')].find(
    (element) => element.id === known || element.getAttribute('name') === known,
  );
}

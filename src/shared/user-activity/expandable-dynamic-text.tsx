import { type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { collapseText } from './collapse-text';
import styles from './expandable-dynamic-text.module.css';

/** A longer text is shown in as many lines, until the reader asks for more. */
const LINES = 4;

interface ExpandableDynamicTextProps {
  readonly text: string;
  /** Stands before the text, whatever is left of that; `leadText` is what it says. */
  readonly lead?: ReactNode;
  readonly leadText?: string;
  readonly lineHeight?: string;
}

/** The text of a post or a comment. */
export function ExpandableDynamicText({ text, lead, leadText = '', lineHeight }: ExpandableDynamicTextProps) {
  const box = useRef<HTMLParagraphElement>(null);
  const [collapsed, setCollapsed] = useState<string | null>(null);
  const [expandedText, setExpandedText] = useState<string | null>(null);
  const isExpanded = expandedText === text;
  const label = isExpanded ? pick('收起', 'Collapse') : pick('展开', 'Expand');

  useLayoutEffect(() => {
    const element = box.current as HTMLElement;
    const measure = () => setCollapsed(collapsedIn(element, leadText, text, pick('展开', 'Expand')));
    measure();
    const watching = new ResizeObserver(measure);
    watching.observe(element);
    return () => watching.disconnect();
  }, [text, leadText]);

  return (
    <p ref={box} className={styles.text} style={{ lineHeight }}>
      {lead}
      {isExpanded || collapsed === null ? text : collapsed}
      {collapsed !== null && (
        <>
          {isExpanded && ' '}
          <span
            className={styles.label}
            {...tapTarget({ onTap: () => setExpandedText(isExpanded ? null : text) })}
          >
            {label}
          </span>
        </>
      )}
    </p>
  );
}

const MOST_KNOWN = 200;
const known = new Map<string, string | null>();

/** Posts come and go while their list is scrolled; none is measured twice at the same width. */
function collapsedIn(box: HTMLElement, lead: string, text: string, label: string): string | null {
  const key = `${box.clientWidth} ${label} ${lead} ${text}`;
  const before = known.get(key);
  if (before !== undefined) return before;
  const probe = document.createElement('span');
  probe.className = styles.probe as string;
  box.append(probe);
  const heightOf = (content: string) => {
    probe.textContent = content;
    return probe.offsetHeight;
  };
  const tallest = heightOf('M') * (LINES + 0.5);
  // The label stays in one piece at the end of a line; here, where it is plain text, joiners see to that.
  const joined = [...label].join('\u2060');
  const collapsed = collapseText(text, joined, (content) => heightOf(lead + content) < tallest);
  probe.remove();
  if (known.size === MOST_KNOWN) known.delete(known.keys().next().value as string);
  known.set(key, collapsed);
  return collapsed;
}

/*
 * Shows catalogue entries one below the other, with tools to switch language, theme and width and
 * to jump to an entry. The entries found in the folder and those in `more` are joined, filtered by
 * the route's `control` and rendered by `Entry`. The choices are state of the page; effects and
 * handlers carry them to the app's frame and to the language module. The tools go through a portal
 * into the document's body, outside the page's own element.
 */
import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { isChinese, setLanguage } from '@/core/l10n/pick';
import type { MvThemeName } from '../foundation/theme/theme-tokens';
import type { CatalogueEntry } from './catalogue-entry';
import styles from './catalogue-page.module.css';

/**
 * Vite resolves this pattern at build time. With `eager` the entries are there at once, without a
 * promise, and a new file in the folder joins the list without being named here, provided it
 * exports `entry`.
 */
const controls = Object.values(
  import.meta.glob<CatalogueEntry>('./entries/*.tsx', { eager: true, import: 'entry' }),
);

interface CataloguePageProps {
  readonly params: { readonly control?: string };
  /** Entries of those who build on the design system. */
  readonly more?: readonly CatalogueEntry[];
}

/**
 * Every control of the design system with its variants, sizes and states: for whoever builds with them. With the names
 * of some, divided by commas, it shows those alone. On a desktop the tools stand beside the app's frame.
 */
export function CataloguePage({ params: { control }, more = [] }: CataloguePageProps) {
  const [language, showLanguage] = useState(isChinese() ? 'zh' : 'en');
  const [theme, setTheme] = useState<MvThemeName>('light');
  const [width, setWidth] = useState<number | null>(null);
  // The frame lies outside what this component renders, so its attributes are set by hand. The
  // cleanup also runs between two choices: going from 375 to 430 first empties the inline width.
  // With a width of null none is set.
  useEffect(() => {
    const frame = document.querySelector<HTMLElement>('.mv-frame');
    if (!frame) return;
    const before = frame.dataset.mvTheme;
    frame.dataset.mvTheme = theme;
    if (width) frame.style.width = `${width}px`;
    return () => {
      frame.dataset.mvTheme = before;
      frame.style.width = '';
    };
  }, [theme, width]);
  // `MvBadge,MvAvatar` shows these two in the order of the joined list, not of the names. A name
  // must equal the title exactly, blanks and case included; an absent or empty `control` shows
  // all.
  const wanted = control ? control.split(',') : null;
  const shown = [...controls, ...more].filter(({ title }) => !wanted || wanted.includes(title));
  const tools = (
    <nav className={styles.tools}>
      <Choice
        of={['zh', 'en']}
        value={language}
        onChange={(next) => {
          setLanguage(next);
          showLanguage(next);
        }}
      />
      <Choice of={['light', 'dark']} value={theme} onChange={setTheme} />
      <Choice of={[320, 375, 430]} value={width} onChange={setWidth} />
      {shown.map(({ title }) => (
        <button key={title} type="button" onClick={() => document.getElementById(title)?.scrollIntoView()}>
          {title}
        </button>
      ))}
    </nav>
  );
  // The language as key makes React mount everything inside afresh when it changes, so no example
  // keeps its state from before. Theme and width outlast that, as their state is held above this
  // element.
  return (
    <main key={language} className={styles.page}>
      {createPortal(tools, document.body)}
      {shown.map((entry) => (
        <Entry key={entry.title} {...entry} />
      ))}
    </main>
  );
}

/**
 * The title is also the element's id, by which the tool buttons find it, and its React key in the
 * page, so two entries must not share one.
 */
function Entry({ title, sections }: CatalogueEntry) {
  return (
    <article id={title}>
      <h1>{title}</h1>
      {sections().map((section) => (
        <section key={section.title}>
          <h2>{section.title}</h2>
          <div className={section.inRow ? styles.row : styles.column}>
            {Object.entries(section.cases).map(([name, view]) => (
              <figure key={name}>
                <figcaption>{name}</figcaption>
                {view}
              </figure>
            ))}
          </div>
        </section>
      ))}
    </article>
  );
}

interface ChoiceProps<T> {
  readonly of: readonly T[];
  readonly value: string | number | null;
  readonly onChange: (next: T) => void;
}

/**
 * `const T` keeps the literals of `of`, so `setTheme` can be given as `onChange` without a cast. A
 * `value` of null equals no option and leaves every button unpressed.
 */
function Choice<const T extends string | number>({ of, value, onChange }: ChoiceProps<T>) {
  return (
    <div className={styles.choice}>
      {of.map((option) => (
        <button key={option} type="button" aria-pressed={option === value} onClick={() => onChange(option)}>
          {option}
        </button>
      ))}
    </div>
  );
}

/**
 * Another application in front of this one, as on a phone: while it is open the app is paused, and resumes when the
 * user comes back. What it shows is plain, since it only stands for what nobody here draws.
 */
import { coverApp } from './cover-app';
import type { StandInDevice } from './stand-in';
import './other-app.css';

interface OtherApp<Choice extends string> {
  readonly name: string;
  readonly picture?: string;
  readonly lines: readonly string[];
  /** The buttons: what each says, by what it stands for. */
  readonly choices: Readonly<Record<Choice, string>>;
  /** What is done there before the user comes back. */
  readonly act?: (choice: Choice) => Promise<void>;
}

/** Ends with what the user has chosen there. */
export function openOtherApp<Choice extends string>(
  device: StandInDevice,
  { name, picture, lines, choices, act }: OtherApp<Choice>,
): Promise<Choice> {
  const screen = element('section', { className: 'mv-frame other-app' });
  screen.append(element('h1', { textContent: name }));
  if (picture) screen.append(element('img', { src: picture, alt: '' }));
  screen.append(...lines.map((textContent) => element('p', { textContent })));
  const leave = coverApp(device, screen);
  return new Promise((resolve, reject) => {
    for (const choice of Object.keys(choices) as Choice[]) {
      const onclick = async () => {
        screen.inert = true;
        if (act) await act(choice).catch(reject);
        leave();
        resolve(choice);
      };
      screen.append(element('button', { textContent: choices[choice], onclick }));
    }
  });
}

function element<Tag extends 'section' | 'h1' | 'img' | 'p' | 'button'>(
  tag: Tag,
  members: Partial<HTMLElementTagNameMap[Tag]>,
): HTMLElementTagNameMap[Tag] {
  return Object.assign(document.createElement(tag), members);
}

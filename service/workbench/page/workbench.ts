/**
 * The workbench in the browser: draws the panels that the service describes, and keeps what they show in step with
 * the service, whoever changes it there.
 */
import type { Action, Choice, Control, Field, Link, List, Panel } from '../panel';

/**
 * These names take the place of `:device` in paths and go into the address of each frame; lists
 * and headings show them in capitals.
 */
const devices = ['a', 'b'];
const panelList = document.querySelector('main') as HTMLElement;
const notice = document.querySelector('output') as HTMLOutputElement;
/**
 * Has to stay below `panelList`, which `drawPhone` uses at once to put the frame into the page.
 */
const phones = devices.map(drawPhone);

/** The panels that are open, as a person has left them. With the first, who is new finds the codes to sign in with. */
const openPanels = new Set<string>(JSON.parse(localStorage.getItem('open panels') ?? '["Accounts"]'));

/** What brings the control that is drawn up to date, as long as its panel is open. */
let refreshers: (() => Promise<void>)[] = [];
/**
 * Kept by panel, so that a closed one costs no requests.
 */
const refreshersOf = new Map<HTMLDetailsElement, typeof refreshers>();

/**
 * An undefined body sends none, while null goes out as the JSON `null`, which is how a choice sets
 * a switch back. A failed reply has to be JSON too, as its `msg` becomes the error.
 */
async function call(path: string, method = 'GET', body?: unknown): Promise<unknown> {
  const reply = await fetch(path, { method, ...(body !== undefined && { body: JSON.stringify(body) }) });
  const answer = await reply.json();
  if (!reply.ok) throw new Error(answer.msg);
  return answer;
}

async function refresh(): Promise<void> {
  // All controls of the open panels ask at the same time; if one fails, the whole refresh rejects
  // and its message is shown.
  const open = [...refreshersOf].filter(([panel]) => panel.open).flatMap(([, controls]) => controls);
  await Promise.all(open.map((bring) => bring()));
}

function report(error: unknown): void {
  notice.value = error instanceof Error ? error.message : String(error);
}

/** What a person asks for. Whatever goes wrong stays in sight until they ask for something else. */
async function run(work: () => Promise<unknown>): Promise<void> {
  notice.value = '';
  // The refresh follows only work that succeeded, and the catch covers both.
  await work().then(refresh).catch(report);
}

function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  members: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), members);
  made.append(...children);
  return made;
}

/** The control once for each phone, or once for both. */
function forEachDevice(at: string, make: (at: string) => HTMLElement): HTMLElement[] {
  // `/dev/devices/:device/events` gives two controls, one for `/dev/devices/a/events` and one for
  // `/dev/devices/b/events`.
  if (at.includes(':device')) return devices.map((device) => make(at.replace(':device', device)));
  const only = make(at);
  only.classList.add('both');
  return [only];
}

function drawChoice({ label, at, options }: Choice): HTMLElement[] {
  const selects = forEachDevice(at, (path) => {
    // Stands for a value that none of the options has. It is hidden, so that nobody can choose it,
    // and last, so that its index is `options.length`.
    const other = element('option', { hidden: true }, 'Other');
    const select = element(
      'select',
      { ariaLabel: `${label}: ${path}` },
      ...options.map((option) => element('option', {}, option.label)),
      other,
    );
    // Sends the value of the option and not its text, so null and true arrive as what they are.
    select.addEventListener('change', () =>
      run(() => call(path, 'PUT', options[select.selectedIndex]?.value)),
    );
    refreshers.push(async () => {
      // Compared as JSON, because a value may be an object, and a parsed one is never identical to
      // the option's. Members therefore have to come in the same order.
      const value = JSON.stringify(await call(path));
      const found = options.findIndex((option) => JSON.stringify(option.value) === value);
      // A select that has the focus is left alone, or the refresh would change it under a person's
      // hand. With three options and no match, index 3 shows 'Other'.
      if (document.activeElement !== select) select.selectedIndex = found < 0 ? options.length : found;
    });
    return select;
  });
  return [element('span', {}, label), ...selects];
}

function drawField({ label, value, options }: Field): [HTMLElement, HTMLInputElement | HTMLSelectElement] {
  const input = options
    ? element('select', {}, ...options.map((option) => element('option', {}, option)))
    : element('input', { type: typeof value === 'number' ? 'number' : 'text' });
  // Set once the options are in place, since a select takes only a value that one of them has.
  input.value = String(value);
  input.className = 'both';
  input.ariaLabel = label;
  return [element('span', {}, label), input];
}

function drawAction({ label, at, body, fields = [], reloads }: Action): HTMLElement[] {
  const drawn = fields.map(drawField);
  // A function, so that the fields are read at the click and not when they are drawn. An input
  // holds text, so the type of the first value decides what is sent: '500' becomes 500, and an
  // empty number field 0.
  const written = () =>
    fields.map(({ name, value }, index) => {
      const text = drawn[index]?.[1].value ?? '';
      return [name, typeof value === 'number' ? Number(text) : text];
    });
  // With a button for each phone, the label stands once beside them and both say 'Go'; a single
  // button carries the label itself.
  const isForEach = at.includes(':device');
  const buttons = forEachDevice(at, (path) => {
    const button = element(
      'button',
      { type: 'button', ariaLabel: `${label}: ${path}` },
      isForEach ? 'Go' : label,
    );
    button.addEventListener('click', () =>
      run(async () => {
        // The fields come last, so one that has the name of a member of `body` replaces it.
        await call(path, 'POST', { ...body, ...Object.fromEntries(written()) });
        // Reached only when the call succeeded; a failed one leaves the phones as they are.
        if (reloads) phones.forEach(reload);
      }),
    );
    return button;
  });
  return [...drawn.flat(), element('span', {}, isForEach ? label : ''), ...buttons];
}

/**
 * Puts the lists of both phones into one table, phone A first, with a column in front that says
 * whose row it is. The keys of `columns` pick the members and its values are the titles, so both
 * keep the same order.
 */
function drawList({ at, columns }: List): HTMLElement[] {
  const table = element('table', { className: 'row' });
  const paths = at.includes(':device') ? devices.map((device) => at.replace(':device', device)) : [at];
  refreshers.push(async () => {
    const lists = (await Promise.all(paths.map((path) => call(path)))) as Record<string, unknown>[][];
    const rows = lists.flatMap((list, index) =>
      list.map((entry) => [
        ...(paths.length > 1 ? [devices[index]?.toUpperCase()] : []),
        ...Object.keys(columns).map((column) => entry[column]),
      ]),
    );
    const titles = [...(paths.length > 1 ? ['Phone'] : []), ...Object.values(columns)];
    // An empty list hides its titles as well.
    table.hidden = rows.length === 0;
    table.replaceChildren(
      element('tr', {}, ...titles.map((title) => element('th', {}, title))),
      ...rows.map((row) => element('tr', {}, ...row.map((value) => element('td', {}, String(value ?? '–'))))),
    );
  });
  return [table];
}

const drawLink = ({ label, to }: Link): HTMLElement[] => [
  element('a', { className: 'row', href: to, target: '_blank' }, label),
];

/**
 * A new kind of control needs a case here; under strict null checks the missing return is a type
 * error.
 */
function draw(control: Control): HTMLElement[] {
  switch (control.kind) {
    case 'choice':
      return drawChoice(control);
    case 'action':
      return drawAction(control);
    case 'list':
      return drawList(control);
    case 'link':
      return drawLink(control);
  }
}

function drawPanel({ title, controls }: Panel): HTMLElement {
  // `drawChoice` and `drawList` push into this array while the controls below are drawn. It has to
  // be a new one for each panel, as the last panel keeps its own, and the drawing must not wait
  // for anything, or panels would mix.
  refreshers = [];
  // A link has no `at`, hence the test with `in`. The heads A and B appear only if some control
  // differs by phone.
  const isForEach = controls.some((control) => 'at' in control && control.at.includes(':device'));
  const names = devices.map((device) => element('span', { className: 'device' }, device.toUpperCase()));
  const panel = element(
    'details',
    { className: 'panel', open: openPanels.has(title) },
    element('summary', {}, title),
    element(
      'div',
      { className: 'controls' },
      ...(isForEach ? [element('span'), ...names] : []),
      ...controls.flatMap(draw),
    ),
  );
  refreshersOf.set(panel, refreshers);
  panel.addEventListener('toggle', () => {
    if (panel.open) openPanels.add(title);
    else openPanels.delete(title);
    // Panels are remembered by title, so one with a new title starts closed.
    localStorage.setItem('open panels', JSON.stringify([...openPanels]));
    // Fills a panel at once when it opens, without waiting for the next tick.
    refresh().catch(report);
  });
  return panel;
}

/** The phone's frame, which stands in the page from now on. */
function drawPhone(device: string): HTMLIFrameElement {
  const title = `Phone ${device.toUpperCase()}`;
  const src = `${document.body.dataset.app}/?device=${device}`;
  // `allow` passes the camera, the microphone and the rest on to the app, which a frame from
  // another origin wouldn't get by itself.
  const frame = element('iframe', {
    title,
    src,
    allow: 'camera; microphone; autoplay; clipboard-write; fullscreen; screen-wake-lock',
  });
  const button = element('button', { type: 'button', onclick: () => reload(frame) }, 'Reload');
  const head = element('header', {}, element('a', { href: src, target: '_blank' }, title), button);
  const screen = element('div', { className: 'screen' }, frame);
  panelList.before(element('section', { className: 'phone' }, head, screen));
  return frame;
}

/** The frame belongs to another origin: it can only be sent to its first address again. */
function reload(frame: HTMLIFrameElement): void {
  frame.src = String(frame.src);
}

/** The phones are as large as the window allows, never larger than they are. */
function scalePhones(): void {
  const height = (window.innerHeight - 72) / 844;
  const width = (window.innerWidth - 360 - 4 * 24) / 2 / 390;
  // The tightest of the three wins. A window of 1280 by 720 gives 648 / 844 = 0.77 by height and
  // 824 / 780 = 1.06 by width, so the scale is 0.77.
  document.documentElement.style.setProperty('--scale', String(Math.min(1, height, width)));
}

async function start(): Promise<void> {
  scalePhones();
  window.addEventListener('resize', scalePhones);
  const panels = (await call('panels')) as Panel[];
  panelList.append(...panels.map(drawPanel));
  // Begins only when the panels are there; if they can't be fetched, no tick follows. A hidden
  // page skips its turns.
  setInterval(() => document.hidden || refresh().catch(report), 1000);
}

// Through `run`, so that a failure is shown and the first refresh follows at once.
run(start);

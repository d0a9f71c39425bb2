/** Where a person answers for customer service: who waits at the left, what was said and what to answer at the right. */

interface Row {
  readonly buyer: string;
  readonly name: string;
  /**
   * Undefined as long as there is no message; nothing then follows the colon in the row.
   */
  readonly last: { readonly text: string; readonly kind: string } | undefined;
  readonly isWaiting: boolean;
}

interface Message {
  readonly isBuyer: boolean;
  readonly kind: string;
  readonly text: string;
  readonly picture: string | null;
}

interface Talk {
  readonly messages: readonly Message[];
  readonly orders: readonly { readonly number: string; readonly name: string }[];
}

const at = '/dev/service-desk';
/**
 * The page has to hold all five tags. The first of each is taken, in the order of the names at the
 * left.
 */
const [buyers, talk, form, notice, products] = ['nav', 'ol', 'form', 'output', 'datalist'].map((name) =>
  document.querySelector(name),
) as [HTMLElement, HTMLOListElement, HTMLFormElement, HTMLOutputElement, HTMLDataListElement];
const field = (name: string) =>
  form.querySelector(`:is(textarea, select, input)[name=${name}]`) as HTMLInputElement;

/**
 * Whose talk is open; null until a refresh has found somebody.
 */
let buyer: string | null = null;
/** What is drawn, so that nothing is drawn again that stays as it is. */
const drawn = new Map<Element, string>();

/**
 * Without a body this is a GET, with one a POST. A failed reply has to be JSON too, as its `msg`
 * becomes the error that is shown.
 */
async function call<T>(path: string, body?: unknown): Promise<T> {
  const reply = await fetch(path, body === undefined ? {} : { method: 'POST', body: JSON.stringify(body) });
  const answer = await reply.json();
  if (!reply.ok) throw new Error(answer.msg);
  return answer;
}

function draw<T>(place: Element, items: readonly T[], make: (item: T) => Node): boolean {
  // The buyer belongs to the key: when another is chosen, the mark has to move although the rows
  // are the same.
  const text = JSON.stringify([buyer, items]);
  // Drawing replaces all children, so without this stop the refresh each second would take the
  // focus from a row and reset the chosen order.
  if (drawn.get(place) === text) return false;
  drawn.set(place, text);
  place.replaceChildren(...items.map(make));
  return true;
}

const element = <Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  members: Partial<HTMLElementTagNameMap[Tag]>,
): HTMLElementTagNameMap[Tag] => Object.assign(document.createElement(tag), members);

function drawRow({ buyer: id, name, last, isWaiting }: Row): Node {
  // With `||` an empty text falls back to the kind, so a message without words still shows
  // something.
  const row = element('button', {
    textContent: `${name}: ${last?.text || last?.kind || ''}`,
    className: isWaiting ? 'waits' : '',
    onclick: () => {
      buyer = id;
      void refresh();
    },
  });
  if (id === buyer) row.ariaCurrent = 'true';
  return row;
}

function drawMessage({ isBuyer, kind, text, picture }: Message): Node {
  const line = element('li', { textContent: text, className: isBuyer ? '' : 'own', title: kind });
  // Comes after the text, because setting `textContent` removes all children.
  if (picture) line.prepend(element('img', { src: picture, alt: kind }));
  return line;
}

async function refresh(): Promise<void> {
  const rows = await call<readonly Row[]>(at);
  // Takes the first row only while nobody is chosen; later refreshes keep the choice, even if the
  // order changes.
  buyer ??= rows[0]?.buyer ?? null;
  draw(buyers, rows, drawRow);
  form.hidden = buyer === null;
  if (!buyer) return;
  const { messages, orders } = await call<Talk>(`${at}/${buyer}`);
  // Scrolls down only when something was drawn anew, so that whoever reads further up isn't pulled
  // away each second.
  if (draw(talk, messages, drawMessage)) talk.scrollTop = talk.scrollHeight;
  draw(field('order'), orders, ({ number, name }) =>
    element('option', { value: number, textContent: `${number} ${name}` }),
  );
}

/**
 * The name of the pressed button is the end of the path and the name of its field; this gives the
 * member to post. 'order' sends `{ number: … }` to `…/order`.
 */
const nameIn = { text: 'text', order: 'number', product: 'id' } as const;

form.addEventListener('submit', async (event) => {
  event.preventDefault();
  const what = (event.submitter as HTMLButtonElement).name as keyof typeof nameIn;
  notice.value = '';
  try {
    await call(`${at}/${buyer}/${what}`, { [nameIn[what]]: field(what).value });
    // Emptied only after the call has succeeded, so a failed answer can be sent again. The order
    // is a choice from a list and stays.
    if (what !== 'order') field(what).value = '';
    await refresh();
  } catch (error) {
    notice.value = String(error);
  }
});

async function start(): Promise<void> {
  // Asked for once, unlike rows and talk: goods that are added later show up when the page is
  // loaded again.
  const goods = await call<readonly { readonly id: string; readonly name: string }[]>(`${at}-products`);
  products.append(...goods.map(({ id, name }) => element('option', { value: id, textContent: name })));
  await refresh();
}

const tell = (error: unknown) => {
  notice.value = String(error);
};
start().catch(tell);
setInterval(() => document.hidden || refresh().catch(tell), 1000);

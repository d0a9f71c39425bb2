/*
 * Decides who may watch a room that asks for a ticket, from each room's setting, the orders
 * bought, the free entries its anchor gave, and the moment a preview began. `admits` weighs the
 * first three; for those it turns away, `previewLeft` counts down from what `beginPreview` noted.
 * Monthly tickets and free entries run out by comparison with the clock when they are read, so no
 * timer has to clear them. The world part at the end fills the same store for a share of the
 * rooms.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { follows } from '../community/follows';
import type { Ids } from '../ids';
import type { Ledger } from '../money/ledger';
import { bookSpending } from '../money/spendings';
import { worldPart } from '../world';
import { type Broadcast, broadcasts } from './broadcasts';
import { roomLocks } from './room-locks';
import type { Room } from './rooms';

const DAY = 86_400_000;
/**
 * Thirty days flat, whatever the calendar says: 2,592,000,000 milliseconds.
 */
const MONTH = 30 * DAY;

/** For one broadcast, or for all of an anchor's in a month. */
export interface Ticket {
  id: string;
  type: 'SINGLE' | 'MONTHLY';
  name: string;
  /** In diamonds. */
  price: number;
}

/** What a room's anchor asks of the viewers. */
export interface TicketSetting {
  /** Null for a room that is free. */
  single: Ticket | null;
  monthly: Ticket | null;
  /** Grows with each change of the monthly ticket, so that nobody pays for one that has changed under their hands. */
  monthlyVersion: number;
  previewSeconds: number;
  /** How often anything here has changed. */
  version: number;
}

export interface TicketOrder {
  id: string;
  no: string;
  buyerId: string;
  anchorId: string;
  /**
   * The broadcast during which it was bought. A monthly order carries it too, but only a single
   * ticket is tied to it.
   */
  recordId: string;
  ticket: Ticket;
  at: number;
  /**
   * Ends a monthly ticket. A single one holds for its broadcast however long that runs, so there
   * this only ranks it among other orders.
   */
  until: number;
}

/** For how long somebody is let in free; null for ever. */
export interface FreeDuration {
  id: string;
  code: string;
  label: string;
  days: number | null;
}

export interface FreeEntry {
  personId: string;
  anchorId: string;
  duration: FreeDuration;
  /** From which list the anchor chose them. */
  source: string;
  from: number;
  until: number | null;
}

export const previewChoices = [0, 30, 60, 120, 180, 300];
export const DEFAULT_PREVIEW = 60;

/** Who has to pay for a room, and who has. */
export class Tickets {
  readonly orders: TicketOrder[] = [];
  private free: FreeEntry[] = [];
  /**
   * By room id.
   */
  private readonly settings = new Map<string, TicketSetting>();
  /** When somebody began to watch a broadcast without a ticket. */
  private readonly previews = new Map<string, number>();

  constructor(
    readonly catalogue: readonly Ticket[],
    readonly durations: readonly FreeDuration[],
    private readonly ids: Ids,
  ) {}

  settingOf({ id }: Room): TicketSetting {
    // The default is stored at the first question, so that callers can change the object they get
    // in place, as the seeding below does. An answer that wasn't stored would lose their changes.
    const open = { single: null, monthly: null, monthlyVersion: 0, previewSeconds: 0, version: 0 };
    const setting = this.settings.get(id) ?? open;
    this.settings.set(id, setting);
    return setting;
  }

  find(ticketId: string, type: Ticket['type']): Ticket {
    // The type has to match as well: the id of a monthly ticket asked for as a single one is not
    // found.
    const ticket = this.catalogue.find((one) => one.id === ticketId && one.type === type);
    if (!ticket) throw new BusinessError('404', '门票不存在');
    return ticket;
  }

  /** What lets somebody in: the ticket that lasts longest, or null. */
  ticketOf({ id, room }: Broadcast, personId: string): TicketOrder | null {
    // A single ticket opens the one broadcast it was bought in, a monthly one all broadcasts of
    // the same anchor until it runs out.
    const good = this.orders.filter(
      ({ buyerId, anchorId, recordId, ticket, until }) =>
        buyerId === personId &&
        (ticket.type === 'SINGLE' ? recordId === id : anchorId === room.anchorId && until > clock.now()),
    );
    // The latest end comes first. A monthly ticket with 20 days left goes before a single one
    // bought just now, but with 5 hours left it comes after it, since the single one is marked
    // with a whole day.
    return good.sort((a, b) => b.until - a.until)[0] ?? null;
  }

  isFree({ room }: Broadcast, personId: string): boolean {
    return this.freeOf(room.anchorId).some((entry) => entry.personId === personId);
  }

  /** Whether somebody may watch to the end. */
  admits(broadcast: Broadcast, personId: string): boolean {
    // The single ticket alone decides whether a room is paid; without one everybody gets in, even
    // if a monthly ticket is set.
    if (!this.settingOf(broadcast.room).single || personId === broadcast.room.anchorId) return true;
    return this.isFree(broadcast, personId) || this.ticketOf(broadcast, personId) !== null;
  }

  beginPreview({ id }: Broadcast, personId: string): void {
    const name = `${id}/${personId}`;
    // Only the first call counts, so leaving and coming back doesn't start the free seconds again.
    // The broadcast's id is in the key, so the next broadcast grants new ones.
    if (!this.previews.has(name)) this.previews.set(name, clock.now());
  }

  previewLeft({ id, room }: Broadcast, personId: string): number {
    const { single, previewSeconds } = this.settingOf(room);
    if (!single) return 0;
    const now = clock.now();
    // Time runs on from the first look, also while the viewer is away. Without a noted start
    // nothing has been watched yet, and the whole preview is left.
    const watched = (now - (this.previews.get(`${id}/${personId}`) ?? now)) / 1000;
    // Rounded up, so a started second still counts: of 60 seconds with 12.3 watched, 48 are left.
    // Never below 0.
    return Math.max(Math.ceil(previewSeconds - watched), 0);
  }

  buy(broadcast: Broadcast, buyerId: string, ticket: Ticket, money: Ledger): TicketOrder {
    const { room } = broadcast;
    if (buyerId === room.anchorId) throw new BusinessError('400', '不能购买自己的门票');
    const [id, no] = [this.ids.next(), this.ids.next()];
    const at = clock.now();
    const until = at + (ticket.type === 'MONTHLY' ? MONTH : DAY);
    const order = { id, no, buyerId, anchorId: room.anchorId, recordId: broadcast.id, ticket, at, until };
    // The spending is booked before the order is kept: if booking throws, no order remains that
    // would let the buyer in.
    bookSpending(money, ticketSpending(order));
    this.orders.push(order);
    return order;
  }

  duration(id: string): FreeDuration {
    // Without an id the first duration is taken, so the order of the list matters; in the world
    // below that is the one without an end.
    const found = id ? this.durations.find((one) => one.id === id) : this.durations[0];
    if (!found) throw new BusinessError('404', '免票时长不存在');
    return found;
  }

  freeOf(anchorId: string): readonly FreeEntry[] {
    return this.free.filter(
      (entry) => entry.anchorId === anchorId && (entry.until === null || entry.until > clock.now()),
    );
  }

  letIn(
    anchorId: string,
    personId: string,
    duration: FreeDuration,
    source: string,
    from = clock.now(),
  ): void {
    // An earlier entry goes first, so that a person has at most one per anchor. A new duration
    // therefore replaces the old one and isn't added to it.
    this.shutOut(anchorId, [personId]);
    // Null days stay null, which means for ever; 7 days from `from` make 604,800,000 milliseconds
    // more.
    const until = duration.days && from + duration.days * DAY;
    this.free.push({ personId, anchorId, duration, source, from, until });
  }

  shutOut(anchorId: string, personIds: readonly string[]): void {
    // Entries of other anchors stay, and ids without an entry are passed over.
    this.free = this.free.filter(
      (entry) => entry.anchorId !== anchorId || !personIds.includes(entry.personId),
    );
  }
}

/**
 * Turns an order into its entry for the ledger. The order's `no`, not its `id`, is what ties the
 * two together.
 */
export const ticketSpending = ({ no, buyerId, anchorId, ticket, at }: TicketOrder) =>
  ({
    bizType: 'ticket_buy',
    bizNo: no,
    personId: buyerId,
    anchorId,
    diamonds: ticket.price,
    remark: ticket.name,
    at,
  }) as const;

const singlePrices = [10, 30, 52, 99, 199, 520];
const monthlyPrices = [299, 599, 999];

/** A part of the rooms asks for a ticket, of which some viewers have one; half of those sell a monthly one, too. */
export const tickets = worldPart('tickets', ({ world, random, ids }) => {
  const priced = (type: Ticket['type'], name: string) => (price: number) => ({
    id: ids.next(),
    type,
    name,
    price,
  });
  const singles = singlePrices.map(priced('SINGLE', '单场门票'));
  const months = monthlyPrices.map(priced('MONTHLY', '月票'));
  const durations = [
    { code: '0', label: '永久', days: null },
    { code: '7', label: '7天', days: 7 },
    { code: '30', label: '30天', days: 30 },
  ].map((duration) => ({ id: ids.next(), ...duration }));
  const all = new Tickets([...singles, ...months], durations, ids);

  // Rooms with a password are left out, so no room starts with both a password and a ticket.
  const open = world
    .get(broadcasts)
    .all()
    .filter(({ room }) => !world.get(roomLocks).of(room).password);
  // A fifth of them, rounded: of 23 open rooms, 4.6 become 5.
  for (const { id, room, audience } of random.shuffled([...open]).slice(0, Math.round(open.length / 5))) {
    const single = random.pick(singles);
    const monthly = random.chance(0.5) ? random.pick(months) : null;
    // Writes into the stored setting itself. The preview is picked without the leading 0, so each
    // of these rooms lets people look in for at least 30 seconds.
    Object.assign(all.settingOf(room), {
      single,
      monthly,
      monthlyVersion: monthly ? 1 : 0,
      previewSeconds: random.pick(previewChoices.slice(1)),
      version: 1,
    });
    for (const [fanId] of world.get(follows).followersOf(room.anchorId).slice(0, random.int(0, 4)))
      all.letIn(
        room.anchorId,
        fanId,
        durations[0] as FreeDuration,
        'FAN',
        world.birth - random.int(1, 20) * DAY,
      );
    // Everybody already in the audience gets an order dated to when they came, or the paid room
    // would hold viewers without a right to be there. These go straight into the list, without
    // `buy` and its booking.
    for (const [buyerId, { since: at }] of audience) {
      const ticket = monthly && random.chance(0.2) ? monthly : single;
      const until = at + (ticket.type === 'MONTHLY' ? MONTH : DAY);
      const [orderId, no] = [ids.next(), ids.next()];
      all.orders.push({ id: orderId, no, buyerId, anchorId: room.anchorId, recordId: id, ticket, at, until });
    }
  }
  return all;
});

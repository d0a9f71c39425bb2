import { addressesSeenAt } from '../addresses';
import { give } from '../families/gift';
import { sayInRoom, tellCounts } from '../families/live/live-room-news';
import { tellMemberEnter } from '../families/live/live-user';
import { Random } from '../random';
import type { Service } from '../service';
import { type Broadcast, broadcasts, enter } from '../world/live/broadcasts';
import { activeControl } from '../world/live/controls';
import { type Gift, gifts } from '../world/live/gifts';
import { type RoomActivity, roomActivities } from '../world/live/room-activities';
import { giftTalk, roomTalk, smallTalk, thanks, welcomes } from '../world/live/room-talk';
import { liveTypes } from '../world/live/rooms';
import { ledger } from '../world/money/ledger';
import { type Person, people } from '../world/people/people';
import { sessions } from '../world/people/sessions';
import { every, type Running } from './running';

const TICK_MS = 100;
const ENOUGH_DIAMONDS = 100_000;
/** Dearer ones are an event, and few people can pay for one. */
const EVERYDAY_GIFT = 200;

/**
 * People who chat, give, come and go, as `world/live/room-activities.ts` says: the life in the rooms of whoever tries the app,
 * and the flood under which it is measured. Nothing happens where nobody is who could see it.
 */
export const crowd: Running = {
  begin(service) {
    const random = new Random('crowd');
    return every(TICK_MS, () => {
      for (const [roomId, activity] of service.world.get(roomActivities)) {
        const broadcast = service.world.get(broadcasts).of(roomId);
        if (broadcast?.state === 'LIVE' && isSeen(broadcast))
          new Guests(service, broadcast, activity, random).act();
      }
    });
  },
};

/** Whoever only was there once sees nothing of it any more. */
const isSeen = (broadcast: Broadcast) =>
  activeControl(broadcast) !== null || [...broadcast.watchers].some((id) => broadcast.audience.has(id));

/** Those in one room who act by themselves, for the length of a tick. */
class Guests {
  constructor(
    private readonly service: Service,
    private readonly broadcast: Broadcast,
    private readonly activity: RoomActivity,
    private readonly random: Random,
  ) {}

  act(): void {
    if (this.others().length === 0) return;
    const { texts, gifts, arrivals, likes, metrics } = this.activity;
    this.times(texts, () => this.talk());
    this.times(gifts, () => this.give());
    this.times(arrivals, () => this.comeAndGo());
    this.times(likes, () => this.like());
    this.times(metrics, () => tellCounts(this.service, this.broadcast));
  }

  /** As often as falls to one tick; what is left of one more is a matter of chance. */
  private times(aSecond: number, act: () => void): void {
    for (let due = (aSecond * TICK_MS) / 1000 + this.random.next(); due >= 1; due--) act();
  }

  /** Everybody but the anchor, and nobody who has signed in: those speak and pay for themselves. */
  private others(): readonly Person[] {
    const { world } = this.service;
    const isOther = ({ id }: Person) =>
      id !== this.broadcast.room.anchorId && !world.get(sessions).hasSignedIn(id);
    return [...world.get(people).values()].filter(isOther);
  }

  /** One of those who are there. When they are too few, somebody comes in for it. */
  private somebody(): Person {
    const { broadcast, random, activity } = this;
    const others = this.others();
    const most = Math.max(1, activity.senders);
    const there = others.filter(({ id }) => broadcast.audience.has(id)).slice(0, most);
    const person = random.pick(there.length < Math.min(most, others.length) ? others : there);
    enter(broadcast, person.id);
    return person;
  }

  private say(person: Person, text: string): void {
    sayInRoom(this.service, this.broadcast, person, text);
  }

  /** The anchor writes now and then. */
  private answer(lines: readonly string[], name: string, gift = ''): void {
    const { world } = this.service;
    const anchor = world.get(people).get(this.broadcast.room.anchorId);
    if (!anchor || world.get(sessions).hasSignedIn(anchor.id) || !this.random.chance(0.3)) return;
    this.say(anchor, this.random.pick(lines).replace('{name}', name).replace('{gift}', gift));
  }

  private talk(): void {
    const theme = liveTypes.find(({ code }) => code === this.broadcast.room.category)?.theme ?? 'talking';
    const lines = this.random.chance(0.75) ? roomTalk[theme] : smallTalk;
    this.say(this.somebody(), this.random.pick(lines));
  }

  private like(): void {
    const person = this.somebody();
    this.say(person, `__mv_system_notice__:${person.nickName}点赞了直播间`);
  }

  /** The room stays as full as it was: for each who comes somebody goes. */
  private comeAndGo(): void {
    const { broadcast, random } = this;
    const leaving = this.somebody();
    const outside = this.others().filter(({ id }) => !broadcast.audience.has(id));
    broadcast.audience.delete(leaving.id);
    const person = outside.length > 0 ? random.pick(outside) : leaving;
    enter(broadcast, person.id);
    tellMemberEnter(this.service, broadcast, person);
    this.say(person, `__mv_system_notice__:${person.nickName}来了`);
    this.answer(welcomes, person.nickName);
  }

  private give(): void {
    const { service, broadcast, random } = this;
    const { world } = service;
    const sender = this.somebody();
    const open = [...world.get(gifts).values()].filter(({ clubLevel }) => clubLevel === 0);
    const gift = random.pick(
      open.filter(({ price }) => price < EVERYDAY_GIFT || random.chance(0.04)) as readonly Gift[],
    );
    const count = gift.price < 20 ? random.pick([1, 1, 1, 3, 10]) : 1;
    const wallet = { personId: sender.id, type: 'WALLET', asset: 'DIAMOND' } as const;
    if (world.get(ledger).balanceOf(wallet) < gift.price * count) {
      const moves = [{ from: null, to: wallet, amount: ENOUGH_DIAMONDS }];
      world.get(ledger).book({ bizType: 'recharge', bizNo: '', remark: '', moves });
    }
    const addresses = addressesSeenAt('http://localhost', service.port);
    give({ ...service, sender, addresses }, broadcast, gift, count);
    this.answer(thanks, sender.nickName, gift.name);
    if (gift.price >= EVERYDAY_GIFT) this.say(this.somebody(), random.pick(giftTalk));
  }
}

/*
 * Turns the gifts, tickets and fan club orders that the world already holds into spendings, sorts
 * them by time and groups them by person.
 */
import { clubSpending, fanClubs } from '../live/fan-clubs';
import { giftSpending, sentGifts } from '../live/gifts';
import { ticketSpending, tickets } from '../live/tickets';
import type { World } from '../world';
import type { Spending } from './spendings';

/** What people had spent on anchors before anybody could watch, each one's by itself and the first first. */
export function pastSpendings(world: World): readonly (readonly [Spending, ...Spending[]])[] {
  const clubs = world.get(fanClubs);
  // An order whose club isn't found is left out.
  const joined = clubs.orders.flatMap((order) => {
    const club = clubs.of(order.anchorId);
    return club ? [clubSpending(order, club)] : [];
  });
  const all: Spending[] = [
    ...world.get(sentGifts).map(giftSpending),
    ...world.get(tickets).orders.map(ticketSpending),
    ...joined,
  ];
  const byPerson = new Map<string, [Spending, ...Spending[]]>();
  // Sorting comes before grouping: each list is then in order of time, and the map yields people
  // by their earliest spending.
  for (const spending of all.sort((a, b) => a.at - b.at)) {
    const own = byPerson.get(spending.personId);
    if (own) own.push(spending);
    else byPerson.set(spending.personId, [spending]);
  }
  return [...byPerson.values()];
}

import { people } from '../people/people';
import { worldPart } from '../world';

/** Somebody's line to customer service. */
export interface ServiceChannel {
  id: string;
  /** Who of customer service answers; empty while nobody has been asked for. */
  employee: string;
  /** The first message gets an answer that nobody wrote. */
  hasAutoReplied: boolean;
  /** When a person last did. */
  answeredAt: number | null;
}

export const employees = ['小墨', '阿凡', '晚晚'];

/** By the person's id. Some have asked before. */
export const serviceChannels = worldPart('serviceChannels', ({ world, random }) => {
  const all = new Map<string, ServiceChannel>();
  for (const personId of world.get(people).keys())
    if (random.chance(0.3)) all.set(personId, newServiceChannel(personId));
  return all;
});

/** The app knows by such a name that this is no person. */
export const newServiceChannel = (personId: string): ServiceChannel => ({
  id: `2_1_1_${personId}`,
  employee: '',
  hasAutoReplied: false,
  answeredAt: null,
});

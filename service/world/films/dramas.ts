/*
 * Turns the written plans into categories, dramas with their episodes, and lessons, giving each an
 * id of this world. Dramas look their categories up by name in the part made from the same plans,
 * so every name finds its id. The file ids of episodes and lessons are what the video host later
 * chooses a clip by.
 */
import { dramaPoster } from '../../pictures/drama-poster';
import { postPicture } from '../../pictures/post-picture';
import { seedOfText } from '../../pictures/written';
import { worldPart } from '../world';
import { dramaPlans, lessonPlans } from './drama-texts';

export interface Episode {
  id: string;
  dramaId: string;
  /** From 1 on. */
  number: number;
  /** Only for people who are signed in. */
  isLocked: boolean;
  /** The name under which the video's host knows it. */
  fileId: string;
}

export interface Drama {
  id: string;
  name: string;
  synopsis: string;
  cover: string;
  categoryIds: readonly string[];
  episodes: readonly Episode[];
  isComplete: boolean;
  /**
   * Cubing the draw keeps most dramas low: a draw of 0.5 gives 3,000 + 112,500 = 115,500, and none
   * reaches 903,000.
   */
  heat: number;
  rating: number;
}

export interface Lesson {
  id: string;
  name: string;
  content: string;
  cover: string;
  fileId: string;
}

/**
 * The set leaves each name once, in the order of its first appearance, however many dramas share
 * it.
 */
export const dramaCategories = worldPart('dramaCategories', ({ ids }) =>
  [...new Set(dramaPlans.flatMap(({ categories }) => categories))].map((name) => ({ id: ids.next(), name })),
);

/** All dramas by id, the hottest first. */
export const dramas = worldPart('dramas', ({ world, random, ids }) => {
  const categories = world.get(dramaCategories);
  const all = dramaPlans.map((plan): Drama => {
    const id = ids.next();
    const count = random.int(12, 60);
    // Two times in three everything is free. Otherwise episodes 1 to 10 are, and number 11, at
    // index 10, is the first that is locked; with at least 12 episodes some always are.
    const free = random.pick([count, count, 10]);
    return {
      id,
      name: plan.name,
      synopsis: plan.synopsis,
      cover: dramaPoster.path(plan.scene, seedOfText(plan.name)),
      categoryIds: categories
        .filter(({ name }) => plan.categories.includes(name))
        .map((category) => category.id),
      episodes: Array.from({ length: count }, (_, at) => ({
        id: ids.next(),
        dramaId: id,
        number: at + 1,
        isLocked: at >= free,
        fileId: ids.next(),
      })),
      isComplete: random.chance(0.7),
      heat: Math.floor(3_000 + 900_000 * random.next() ** 3),
      rating: random.int(72, 97) / 10,
    };
  });
  // A map keeps the order of insertion, so sorting has to come first for `values()` to give the
  // hottest first.
  return new Map(all.sort((a, b) => b.heat - a.heat).map((drama) => [drama.id, drama]));
});

/** What young people may watch. */
export const lessons = worldPart('lessons', ({ ids }) =>
  lessonPlans.map(
    ({ name, content }, at): Lesson => ({
      id: ids.next(),
      name,
      content,
      // Without letters: the player writes the name over it.
      cover: postPicture.path('sea', `lesson${at}`),
      fileId: ids.next(),
    }),
  ),
);

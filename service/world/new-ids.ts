import { worldPart } from './world';

/** Identifiers for what people add to the world once it stands. */
export const newIds = worldPart('newIds', ({ ids }) => ids);

import type { VisitRole } from '../../room/domain/visit';
import type { RoomLayers } from '../../room/layers/room-layers';

const areas = Object.values(
  import.meta.glob<{ roomLayers: RoomLayers }>('../../*/room-layers.ts', { eager: true }),
);

/** What the areas draw over a room's picture, by layer. */
export const layersOf = (role: VisitRole): NonNullable<RoomLayers[VisitRole]> =>
  Object.assign({}, ...areas.map(({ roomLayers }) => roomLayers[role]));

import type { ComponentType } from 'react';
import type { VisitRole } from '../domain/visit';

/**
 * What lies over a room's picture, the lowest first. Each layer is as large as the room and lets touches through wherever
 * it draws nothing.
 */
export const roomLayerNames = [
  'chat',
  'arrival',
  'giftFilms',
  'header',
  'systemTip',
  'giftBubbles',
  'ticketCard',
  'bottomBar',
] as const;
export type RoomLayerName = (typeof roomLayerNames)[number];

/**
 * An area that draws one of them says so in its `room-layers.ts`, which is found by name:
 *
 *     export const roomLayers: RoomLayers = { audience: { chat: RoomChat }, anchor: { chat: RoomChat } };
 */
export type RoomLayers = Partial<
  Readonly<Record<VisitRole, Partial<Readonly<Record<RoomLayerName, ComponentType>>>>>
>;

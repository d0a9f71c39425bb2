const noticed = new Set<string>();

/** Every request of a viewer who has been removed from a room says so; the viewer is told once. */
export const LiveKickedFromRoomNoticeGate = {
  /** True for whoever comes first and so has to tell the viewer. */
  enter(roomId: string): boolean {
    const isFirst = !noticed.has(roomId.trim());
    noticed.add(roomId.trim());
    return isFirst;
  },

  /** The viewer has left; another removal from the room is news again. */
  resetScope(roomId: string): void {
    noticed.delete(roomId.trim());
  },
};

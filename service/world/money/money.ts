/** Amounts are kept in fen, so that they add up; on the wire they are yuan. */
export const yuan = (fen: number): number => fen / 100;
export const fen = (yuan: number): number => Math.round(yuan * 100);

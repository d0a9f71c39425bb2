/**
 * How many milliseconds a server may keep silent, before its answer begins and between two pieces of it. A page can't
 * tell connecting, sending and waiting apart, so one limit stands for all three.
 */
export const timeoutProfiles = {
  default_: 15_000,
  feed: 30_000,
  payment: 60_000,
  transfer: 120_000,
} as const;

export type TimeoutProfile = keyof typeof timeoutProfiles;

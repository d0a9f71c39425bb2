/** Which level the way into the fan club shows. Every source may be silent, and some are late. */
type Level = number | null | undefined;

const highest = (...levels: readonly Level[]): number | null => {
  const most = Math.max(0, ...levels.map((level) => level ?? 0));
  return most >= 1 ? most : null;
};

/** An anchor sees the club's own: as its panel says, or else as it was when the room was entered. */
export const resolveLiveHeaderAnchorClubLevel = (panel: Level, login: Level): number | null =>
  highest(panel) ?? highest(login);

/** A viewer sees theirs. The club's page may not know yet what a message has told; of somebody who is no member it says nothing. */
export const resolveLiveHeaderAudienceMemberLevel = (
  isMember: boolean,
  home: Level,
  worn: Level,
): number | null => highest(worn, isMember ? home : null);

/** The home page's tabs, by their places. Others ask for one with `homePortalSubTabRequestProvider`. */
export const HOME_TABS = { recommend: 0, live: 1, mall: 2 } as const;

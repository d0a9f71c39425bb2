/**
 * The ways to what comes after the first page. Beside each `import` the build writes the names of all the files that it
 * needs, a kilobyte and more: from here they come after the first page, too.
 */
export const restOfApp = () => import('./rest-of-app');

export const allConnections = async () => (await import('./all-connections')).allConnections;

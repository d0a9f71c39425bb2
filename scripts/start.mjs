/** `npm start`: installs, builds and serves everything. `--dev` serves the sources and reloads. */
import { fail, preparePackages, run, tool } from './prepare.mjs';

preparePackages();
const isDev = process.argv.includes('--dev');
const port = Number(process.env.MORVANE_PORT || 5170);
process.env.APP_ENV ??= 'dev';

// Whoever starts it for tests may be broken off without a word, and then nobody would end it.
const testRun = Number(process.env.MORVANE_TEST_RUN ?? 0);
const endWithTests = () => {
  try {
    process.kill(testRun, 0);
  } catch {
    process.kill(process.pid, 'SIGTERM');
  }
};
if (testRun > 0) setInterval(endWithTests, 1000).unref();

if (isDev) {
  void run(tool('vite'), ['--port', String(port), '--strictPort', '--clearScreen', 'false']).then((code) =>
    process.exit(code),
  );
} else if ((await run(tool('vite'), ['build', '--logLevel', 'warn', '--outDir', `dist/${port}`])) !== 0) {
  fail('The app could not be built.');
}
// Its own files only: the app's would sign out whoever tries a change there.
const watching = 'watch --clear-screen=false --include service/** --exclude {src/**,**/*.test.ts}'.split(' ');
process.exit(
  await (isDev
    ? run(tool('tsx'), [...watching, 'service/main.ts', '--dev'])
    : run(process.execPath, ['--import', 'tsx', 'service/main.ts'])),
);

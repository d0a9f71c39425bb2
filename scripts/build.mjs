/** `npm run build`: the app as the native application ships it, in `dist/app`. APP_ENV names its environment. */
import { fail, preparePackages, run, tool } from './prepare.mjs';

if (!process.env.APP_ENV?.trim()) fail('Say for which environment: APP_ENV=prod npm run build');
preparePackages();
process.exit(await run(tool('vite'), ['build', '--logLevel', 'warn']));

/**
 * The local service as a program. MORVANE_PORT is the page's port (5170), MORVANE_HOST where it can be reached from
 * (this machine only). With `--dev` somebody else serves the page.
 */
import { existsSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { PortTaken, startService } from './start-service';

const port = Number(process.env.MORVANE_PORT || 5170);
/** Several can serve at once, each what it has built itself. */
const builtApp = fileURLToPath(new URL(`../dist/${port}`, import.meta.url));
const host = process.env.MORVANE_HOST || 'localhost';
const app = process.argv.includes('--dev') ? null : builtApp;

function giveUp(reason: string): never {
  console.error(reason);
  process.exit(1);
}

if (!Number.isInteger(port) || port < 1 || port > 65_533)
  giveUp('MORVANE_PORT must be a number from 1 to 65533.');
if (app && !existsSync(app)) giveUp('The app has not been built yet. "npm start" builds and serves it.');

const service = await startService({ port, host, app, isLively: true }).catch((error: unknown) => {
  if (!(error instanceof PortTaken)) throw error;
  giveUp(
    `Port ${error.port} is taken. Morvane needs ${port} to ${port + 2}; set MORVANE_PORT to use others.`,
  );
});

console.log(`Morvane    ${service.addresses.page}/`);
console.log(`Workbench  ${service.addresses.api}/workbench/`);

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.once(signal, async () => {
    await service.stop();
    process.exit(0);
  });

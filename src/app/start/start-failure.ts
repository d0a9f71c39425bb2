import { pick } from '@/core/l10n/pick';

/** Says in the page itself why the app can't start, with nothing of the app's own needed for it. */
export function showStartFailure(error: unknown): void {
  console.error(error);
  const page = document.getElementById('app') ?? document.body;
  const title = document.createElement('h1');
  title.textContent = pick('Morvane 无法启动', 'Morvane can’t start');
  const reason = document.createElement('p');
  reason.textContent = error instanceof Error ? error.message : String(error);
  const again = document.createElement('button');
  again.textContent = pick('重新加载', 'Reload');
  again.addEventListener('click', () => location.reload());
  page.replaceChildren(title, reason, again);
  page.className = 'start-failure';
}

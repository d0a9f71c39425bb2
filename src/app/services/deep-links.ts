/*
 * Starts the deep link ingress without waiting for it; a start that fails ends as a warning in the
 * log.
 */
import { Log } from '@/core/log/log';
import type { PageStack } from '@/router/page-stack';
import { deepLinkIngressProvider } from '@/shared/navigation/deep-link-ingress';

/** Lets links from outside in. */
export function start({ container }: PageStack): void {
  container
    .read(deepLinkIngressProvider)
    .start()
    .catch((error) => Log.w('[DeepLink] 无法读取启动链接', error));
}

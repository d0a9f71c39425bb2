/*
 * Runs the app's controllers in a container whose storage, router, connections and transport are
 * overridden. The transport notes each request, lets the test step in and otherwise sends it on to
 * the service. Opening a second phone with the memory of the first plays a restart of the app. The
 * helpers for captcha and SMS take from the service's world what a person would read off the
 * screen.
 */
import { AesEncryption } from '@/core/crypto/aes-encryption';
import { captchaApiProvider } from '@/core/network/api/auth/captcha-api';
import { transportProvider } from '@/core/network/transport';
import type { Container } from '@/core/state/container';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { MemorySecureStore, secureStoreProvider } from '@/core/storage/secure-store';
import { connections } from '@/features/auth/connections';
import { goRouterProvider } from '@/router/go-router-provider';
import type { PageStack } from '@/router/page-stack';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { authControllerProvider } from '@/shared/ports/auth';
import { connectionsProvider } from '@/shared/ports/port';
import type { RunningService } from './start-service';
import { captchas } from './world/people/captchas';
import { smsCodes } from './world/people/sms-codes';

/** What a phone keeps when its app ends. */
export class PhoneMemory {
  readonly secrets = new MemorySecureStore();
  readonly preferences = new PreferencesStore();
}

/**
 * The app of one phone without its pages: the whole way from its controllers to the service and back. `meet` sees each
 * request before it goes out, and may answer or break it in the network's place.
 */
export function openTestPhone(
  { addresses, world }: RunningService,
  {
    memory = new PhoneMemory(),
    meet = () => undefined,
  }: { memory?: PhoneMemory; meet?: (path: string) => Response | Promise<unknown> | undefined } = {},
) {
  // Paths without their query, in the order of sending, including those that `meet` answers
  // itself.
  const requests: string[] = [];
  // The router override needs the stack that this very call creates, so it reads the variable
  // late. Nothing may read the router's provider before the assignment below.
  let opened: PageStack;
  const { stack } = openTestStack('/', [
    override(secureStoreProvider, () => memory.secrets),
    override(preferencesStoreProvider, () => memory.preferences),
    override(goRouterProvider, () => opened),
    override(connectionsProvider, () => async () => connections),
    override(transportProvider, () => async (request) => {
      const { pathname, search } = new URL(request.url);
      requests.push(pathname);
      // A Response ends the matter here, and a rejected promise fails the request like a broken
      // network. Anything else lets it go on, so a pending promise can hold a request back for a
      // while.
      const answer = await meet(pathname);
      if (answer instanceof Response) return answer;
      // Only the origin is swapped; the old request, given as init, carries method, headers and
      // body over.
      return fetch(new Request(addresses.api + pathname + search, request));
    }),
  ]);
  opened = stack;
  const { container } = stack;
  // Read for its effect: the controller exists from the start, before a test asks for it.
  container.read(authControllerProvider);
  return {
    container,
    stack,
    memory,
    requests,
    /** What the captcha dialog answers when somebody has solved it. */
    solveCaptcha: () => solveCaptcha(container, () => world.get(captchas).gapOf('a') ?? 0),
    // The first message to the number counts, and in it the first six digits in a row. Without
    // either the result is an empty string.
    readSms: (mobile: string) =>
      /\d{6}/.exec(world.get(smsCodes).outbox.find((sms) => sms.mobile === mobile)?.text ?? '')?.[0] ?? '',
  };
}

/**
 * The gap is a function because it has to be read after `getCaptcha`, when the challenge it
 * belongs to exists.
 */
async function solveCaptcha(container: Container, gap: () => number): Promise<string> {
  const api = container.read(captchaApiProvider);
  const { token, secretKey } = await api.getCaptcha();
  // Written by hand, since JSON.stringify would drop the `.0`: a gap of 120 gives
  // `{"x":120.0,"y":5.0}`. The check and the final answer must hold the same text.
  const point = `{"x":${gap()}.0,"y":5.0}`;
  await api.checkCaptcha(AesEncryption.encrypt(point, secretKey), token);
  return AesEncryption.encrypt(`${token}---${point}`, secretKey);
}

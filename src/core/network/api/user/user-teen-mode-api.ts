import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, post, put } from '../endpoint';

/** Youth mode on the service's side. Passwords come encrypted. */
const rows = {
  /** Turns it on, or off with the password that it was turned on with. */
  setTeen: put('/p/user/setTeen', {
    sameWhenAskedAgain: true,
    body: ({ password }: { password: string | null }) => ({ teenPassword: password }),
  }),
  setTeenPassword: post('/p/user/setTeenPassword', {
    body: ({ password, confirmation }: { password: string; confirmation: string }) => ({
      teenPassword: password,
      confirmTeenPassword: confirmation,
    }),
  }),
};

export type UserTeenModeApi = ApiOf<typeof rows>;

export const userTeenModeApiProvider = provide(
  'userTeenModeApiProvider',
  (ref): UserTeenModeApi => apiOf(ref, rows),
  { keep: 'app' },
);

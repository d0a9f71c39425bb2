import { query } from '@/router/route-fields';
import { beside, typedRoute } from '@/router/typed-route';

/** `redirectTo` is a location to open after the sign-in. Both pages close with true when somebody has signed in. */
const fields = { redirectTo: query('redirect-to') };
const types = { result: beside<boolean>() };

export const LoginRoute = typedRoute('/login', fields, types);
export const SmsLoginRoute = typedRoute('/login/sms', fields, types);

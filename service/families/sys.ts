/*
 * Hands out documents, settings and dictionaries by key, without a login; an unknown dictionary
 * gives null. Settings can be replaced at run time, and payments read the same ones, so a switch
 * changed here counts from the next request on.
 */
import { BusinessError } from '../business-error';
import { type Family, get, put } from '../endpoint';
import { documents } from '../world/documents';
import { dictionaries, settings } from '../world/settings';

/** What the operators configure: documents, switches and lists of choices. */
export const sys: Family = {
  endpoints: [
    get('/sys/config/get/:key', 'anybody', ({ world, path }) => world.get(documents).get(path.key)),
    get('/webConfig/get-info/:key', 'anybody', ({ world, path }) => world.get(settings).get(path.key)),
    get('/p/sys/dict/listEnabled/:type', 'anybody', ({ path }) =>
      Object.hasOwn(dictionaries, path.type)
        ? dictionaries[path.type]?.map(({ code, label }) => ({ dictCode: code, dictLabel: label }))
        : null,
    ),

    get('/dev/settings/:key', 'anybody', ({ world, path }) => world.get(settings).get(path.key)),
    put('/dev/settings/:key', 'anybody', ({ world, path, wholeBody }) => {
      // Readers compare settings as texts: the pay switches close on 'false', while a boolean
      // false would leave them open.
      if (typeof wholeBody !== 'string') throw new BusinessError('400', 'A setting is a text', 400);
      world.get(settings).set(path.key, wholeBody);
    }),
  ],
};

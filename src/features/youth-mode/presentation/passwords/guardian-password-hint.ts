import { pick } from '@/core/l10n/pick';

/** Stands under the pages on which a password is chosen. */
export const guardianPasswordHint = (): string =>
  pick(
    '开启前需设置独立密码，请牢记监护密码',
    'Set a standalone password before turning this on. Please remember the guardian password.',
  );

/**
 * What the build puts in place of this file (`build/env-holders.ts`): the APP_ENV that it was given, and the settings
 * of the environments, scrambled. Each value is two lists whose exclusive-or gives its characters.
 */
export type EnvHolder = Readonly<
  Record<string, readonly [codes: readonly number[], mask: readonly number[]]>
>;

export const APP_ENV: string = '';
export const EnvDev: EnvHolder = {};
export const EnvPre: EnvHolder = {};
export const EnvProd: EnvHolder = {};

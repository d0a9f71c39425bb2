const ALIASES: Readonly<Record<string, string>> = {
  privacyStatement: 'PRIVACY_STATEMENT_CONFIG',
  privacyPolicy: 'SERVICE_POLICY_CONFIG',
  servicePolicy: 'SERVICE_POLICY_CONFIG',
  aboutUs: 'ABOUT_US_CONFIG',
  userAgreement: 'USER_AGREEMENT_CONFIG',
};

export const SysConfigKey = {
  /** The service's own key for what a page asks for, which may be a short name. */
  resolve(key: string): string {
    const name = key.trim();
    return Object.hasOwn(ALIASES, name) ? (ALIASES[name] as string) : name;
  },
};

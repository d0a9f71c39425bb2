/**
 * Every text of the app is a Chinese and an English string, picked where it is used. The app speaks the first of the
 * user's languages that it knows, and English when it knows none.
 */
export type AppLanguage = 'zh' | 'en';

let language: AppLanguage = languageOf(globalThis.navigator?.languages ?? []);

export function languageOf(preferred: readonly string[]): AppLanguage {
  for (const tag of preferred) {
    const code = tag.toLowerCase().split(/[-_]/)[0];
    if (code === 'zh' || code === 'en') return code;
  }
  return 'en';
}

export function pick(zh: string, en: string): string {
  return language === 'zh' ? zh : en;
}

export function isChinese(): boolean {
  return language === 'zh';
}

/** The language is settled once, before the first screen; changing it later redraws nothing. */
export function setLanguage(next: AppLanguage): void {
  language = next;
}

import { displayFourDigitPassword } from './ticket-texts';

/** The password that an anchor means to lock the next broadcast with. */
export interface LiveEncryptSettingDraft {
  readonly enabled: boolean;
  /** As the service shows the one that it has. */
  readonly maskedPassword: string;
  readonly passwordVersion: number;
  readonly password: string;
}

export const unlocked: LiveEncryptSettingDraft = {
  enabled: false,
  maskedPassword: '',
  passwordVersion: 0,
  password: '',
};

/** Empty for anything but four digits. */
export const fourDigitPassword = ({ password }: LiveEncryptSettingDraft): string =>
  displayFourDigitPassword(password);

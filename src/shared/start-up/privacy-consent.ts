/** The preference that says that the user has agreed to the privacy statement. Nothing may go out before. */
export const PRIVACY_CONSENT_KEY = 'privacy_consent_accepted';

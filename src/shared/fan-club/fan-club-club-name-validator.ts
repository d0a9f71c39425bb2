export const FanClubClubNameValidator = {
  /** Three Chinese characters. */
  isValid: (name: string): boolean => /^[\u4e00-\u9fa5]{3}$/.test(name.trim()),
};

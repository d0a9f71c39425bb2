/**
 * Every token of the design system, written once. `theme-css.ts` turns them into the custom properties that style
 * sheets read (`var(--mv-color-primary)`); code that needs a token takes it from `mv-theme.ts`.
 *
 * Two presets, light and dark, are data. Nothing ever animates from one to the other, so no token can be
 * interpolated.
 */
const light = {
  primary: '#ff50dc',
  primaryContainer: '#ffffff',
  onPrimary: '#ffffff',
  success: '#52c41a',
  onSuccess: '#ffffff',
  warning: '#faad13',
  onWarning: '#fff7eb',
  error: '#ff1e1f',
  onError: '#ffffff',
  info: '#1578ff',
  onInfo: '#ffffff',
  background: '#ffffff',
  surface: '#ffffff',
  surfaceVariant: '#fafafa',
  textPrimary: '#272727',
  textSecondary: '#757575',
  textTertiary: '#9e9e9e',
  textDisabled: '#bfbfbf',
  border: '#e0e0e0',
  divider: '#f0f0f0',
  fill: '#f5f5f5',
};

export type MvColorScheme = Readonly<typeof light>;
export type MvThemeName = 'light' | 'dark';

const dark: MvColorScheme = {
  primary: '#1668dc',
  primaryContainer: '#111a2c',
  onPrimary: '#ffffff',
  success: '#49aa19',
  onSuccess: '#ffffff',
  warning: '#df9619',
  onWarning: '#ffffff',
  error: '#dc4446',
  onError: '#ffffff',
  info: '#1668dc',
  onInfo: '#ffffff',
  background: '#000000',
  surface: '#141414',
  surfaceVariant: '#1f1f1f',
  textPrimary: '#ffffffe5',
  textSecondary: '#ffffffa6',
  textTertiary: '#ffffff73',
  textDisabled: '#ffffff40',
  border: '#434343',
  divider: '#303030',
  fill: '#ffffff0a',
};

/** What a colour is for, and which colour of the scheme fills it. Controls ask for the role. */
const semantic = {
  textPrimary: 'textPrimary',
  textSecondary: 'textSecondary',
  textTertiary: 'textTertiary',
  textDisabled: 'textDisabled',
  bgBase: 'surface',
  bgMuted: 'surfaceVariant',
  bgContainer: 'surface',
  bgFill: 'fill',
  bgInput: 'surface',
  bgSubtle: 'surfaceVariant',
  bgBrandSubtle: 'primaryContainer',
  bgDisabled: 'fill',
  border: 'border',
  borderStrong: 'textTertiary',
  borderFocus: 'primary',
  borderError: 'error',
  borderDisabled: 'border',
  placeholderBackground: 'surfaceVariant',
  placeholderForeground: 'textTertiary',
  success: 'success',
  warning: 'warning',
  error: 'error',
  info: 'info',
  onSuccess: 'onSuccess',
  onWarning: 'onWarning',
  onError: 'onError',
  onInfo: 'onInfo',
} as const satisfies Record<string, keyof MvColorScheme>;

/** The nine colours of a text input; one in error takes `borderError` for its border. */
const input = {
  border: 'border',
  fill: 'bgInput',
  text: 'textPrimary',
  placeholder: 'textTertiary',
  secondaryText: 'textSecondary',
  disabledBorder: 'borderDisabled',
  focusBorder: 'borderFocus',
  errorColor: 'error',
  assistiveText: '#a6a6a6',
} as const satisfies Record<string, keyof typeof semantic | `#${string}`>;

/** A colour of the scheme at an opacity is written `[name, opacity]`. */
const stateLayers = {
  transparent: '#00000000',
  transparentAlt: '#00000000',
  // Fully transparent: a press shows only in a theme that gives it a colour.
  pressedOverlay: '#00000000',
  primaryTint: ['primary', 0.16],
  primaryTintStrong: ['primary', 0.4],
  scrimLight: '#0000004d',
  scrim: '#00000066',
  scrimStrong: '#000000eb',
  inverseSurface: '#272727cc',
  onInverse: '#ffffff',
  onInverseSecondary: '#ffffffb3',
  shadow: ['textPrimary', 0.1],
  disabledOpacity: 0.65,
  tintFaint: 0.06,
  tintLight: 0.1,
  tintMedium: 0.2,
  tintStrong: 0.35,
} as const satisfies Record<string, string | number | readonly [keyof MvColorScheme, number]>;

export interface GradientToken {
  readonly colors: (scheme: MvColorScheme) => readonly [string, string];
  /** Where the line starts and ends, each as fractions of the box's width and height. */
  readonly from: readonly [number, number];
  readonly to: readonly [number, number];
}

const pinkToViolet = () => ['#ff73e3', '#bb74ff'] as const;

const gradients = {
  brand: { colors: pinkToViolet, from: [0.14033, 0.15267], to: [0.85967, 0.84733] },
  brandSoft: { colors: (scheme) => [`${scheme.primary}1f`, '#bb74ff1f'], from: [0, 0], to: [1, 1] },
  brandVertical: { colors: pinkToViolet, from: [0, 0], to: [0, 1] },
} as const satisfies Record<string, GradientToken>;

export const themeTokens = {
  color: { light, dark },
  semantic,
  input,
  stateLayers,
  gradients,

  /** Cursor, spinner, progress and the labels that confirm: its own colour, not `primary`. */
  accent: '#ff0c71',
  /** The fill of the one act that a page is for. */
  accentGradient: 'linear-gradient(90deg, #ff5f8a, var(--mv-accent))',
  /** Where a picture will be that carries white words. */
  coverGround: 'linear-gradient(#dcd3ea, #a79ac2)',

  /** Logical pixels, as are radii and text sizes. */
  space: {
    space0: 0,
    space4: 4,
    space8: 8,
    space12: 12,
    space16: 16,
    space20: 20,
    space24: 24,
    space28: 28,
    space32: 32,
    space36: 36,
    space40: 40,
    space44: 44,
    space48: 48,
    space52: 52,
    space56: 56,
    space60: 60,
    space64: 64,
  },

  radius: {
    base: 4,
    none: 0,
    tiny: 4,
    small: 8,
    medium: 12,
    large: 16,
    pill: 9999,
    circle: 9999,
    full: 9999,
  },

  /** Milliseconds. */
  motion: {
    fast: 160,
    normal: 200,
    slow: 300,
    toastShort: 2000,
    toastLong: 3000,
    overlayEnter: 250,
    overlayExit: 200,
    loop: 1500,
    autoplay: 3000,
  },

  /** The control points of cubic Bezier curves. */
  ease: {
    standard: [0, 0, 0.58, 1],
    decelerate: [0.215, 0.61, 0.355, 1],
    accelerate: [0.55, 0.055, 0.675, 0.19],
  },

  /** Layers of `[offset down, blur, spread, opacity]`, all in one grey. */
  shadowColor: [114, 118, 135],
  shadow: {
    small: [
      [2, 4, -1, 0.12],
      [4, 5, 0, 0.08],
      [1, 10, 0, 0.05],
    ],
    medium: [
      [5, 5, -3, 0.1],
      [8, 10, 1, 0.06],
      [3, 14, 2, 0.05],
    ],
    large: [
      [8, 10, -5, 0.08],
      [16, 24, 2, 0.04],
      [6, 30, 5, 0.05],
    ],
  },

  /** `[weight, size, line height]`. */
  text: {
    h1: [700, 24, 32],
    h2: [600, 20, 28],
    h3: [500, 18, 26],
    h4: [500, 16, 22],
    h5: [400, 14, 20],
    h6: [400, 13, 18],
    bodyLarge: [400, 16, 22],
    bodyMedium: [400, 14, 20],
    bodySmall: [400, 13, 18],
    caption: [400, 12, 16],
    micro: [400, 9, 14],
    assistive: [400, 10, 14],
  },
  fontFamily: [
    'SF Pro Text',
    'SF Pro Display',
    // What the two above are called on the systems that have them built in.
    '-apple-system',
    'Roboto',
    'PingFang SC',
    'Source Han Sans SC',
    'Noto Sans SC',
    'Noto Sans CJK SC',
    // Before the last, which may have emojis in black and white.
    'Morvane Emoji',
    'sans-serif',
  ],

  /** The screen that the design is drawn for. */
  scale: { designWidth: 375, designHeight: 812 },
} as const;

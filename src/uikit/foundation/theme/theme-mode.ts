import { provide } from '@/core/state/provider';
import type { MvThemeName } from './theme-tokens';

/** The theme that the app shows. Nothing sets another than the light one. */
export const themeModeProvider = provide<MvThemeName>('themeModeProvider', () => 'light', { keep: 'app' });

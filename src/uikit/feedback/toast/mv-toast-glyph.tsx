import { mvSemanticColors, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';

const DOT = 'M9.6 14.4a.4.4 0 1 0 .8 0 .4.4 0 1 0-.8 0';
const paths = {
  success: 'M5.6 10.4 8.6 13.2 14.4 7',
  error: `M10 5.6V11.2${DOT}`,
  warning: `M10 2.8 18 16.8H2ZM10 7.2V11.6${DOT}`,
};

export function MvToastGlyph({ type }: { type: keyof typeof paths }) {
  return (
    <svg
      aria-hidden="true"
      viewBox="0 0 20 20"
      width={20}
      height={20}
      fill="none"
      stroke={type === 'success' ? mvSemanticColors.success : mvStateLayers.onInverse}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
      style={{ flex: 'none' }}
    >
      {type !== 'warning' && <circle cx={10} cy={10} r={8.4} />}
      <path d={paths[type]} />
    </svg>
  );
}

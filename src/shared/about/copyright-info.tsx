import { MvTypography } from '@/uikit/data-display/typography/mv-typography';

/** The notice at the foot of the about page. Its text may have several lines. */
export function CopyrightInfo({ text }: { text: string }) {
  return (
    <MvTypography
      text={text}
      size="caption"
      textAlign="center"
      style={{ display: 'block', whiteSpace: 'pre-line', color: '#a6a6a6' }}
    />
  );
}

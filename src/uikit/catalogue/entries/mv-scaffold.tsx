/*
 * Shows how the scaffold places its body with both bars, with padding, when extended behind a bar,
 * and without bars. Page gives each scaffold the same low, bordered frame and the same body.
 */
import type { ComponentProps } from 'react';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * At an opacity of 0.2 the bars let a body lying beneath them show through.
 */
const bar = { padding: 12, background: 'rgb(from var(--mv-color-info) r g b / 0.2)' };

export const entry: CatalogueEntry = {
  title: 'MvScaffold',
  sections: () => {
    const bars = {
      appBar: <div style={bar}>appBar</div>,
      bottomNavigationBar: <div style={bar}>bottom</div>,
    };
    return [
      {
        title: 'body',
        cases: {
          'between the bars': <Page {...bars} />,
          pagePadding: <Page {...bars} pagePadding="padding10" />,
          extendBody: <Page {...bars} extendBody />,
          extendBodyBehindAppBar: <Page {...bars} extendBodyBehindAppBar />,
          'without bars': <Page safeArea />,
        },
      },
    ];
  },
};

/**
 * The body is left out of the props and set after the spread, so cases differ only in layout.
 */
function Page(props: Omit<ComponentProps<typeof MvScaffold>, 'body'>) {
  return (
    <div style={{ height: 160, border: '1px solid var(--mv-color-border)' }}>
      <MvScaffold {...props} body={<div style={{ background: 'var(--mv-color-fill)' }}>body</div>} />
    </div>
  );
}

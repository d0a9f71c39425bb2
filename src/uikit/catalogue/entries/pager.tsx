/*
 * Shows the pager with and without an end, looping, narrower, vertical and moved only by a call.
 * `Pages` gives each case a controller and a fixed height.
 */
import { Pager, type PagerProps } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'Pager',
  sections: () => [
    {
      title: 'Pager',
      cases: {
        'four pages': <Pages count={4} />,
        'round and round': <Pages count={4} loop />,
        'round and round, two of them': <Pages count={2} loop />,
        'without end, from 100 on': <Pages initial={100} />,
        'narrower than the pager': <Pages count={4} pageFraction={0.8} />,
        'one above the other': <Pages count={4} axis="y" />,
        'only by a call': <Pages count={4} swipeable={false} />,
      },
    },
  ],
};

/**
 * `initial` goes to the controller and the rest to the pager. Without `count`, as in the case from
 * 100 on, the pager gets no number of pages.
 */
function Pages({ initial = 0, ...props }: Omit<PagerProps, 'page'> & { initial?: number }) {
  const controller = usePagerController(initial);
  return (
    <div style={{ height: 88 }}>
      <Pager {...props} controller={controller} ahead={1} page={(index) => <Page index={index} />} />
    </div>
  );
}

/**
 * Neighbours differ in colour: index 100 is even, takes the soft gradient and reads 101. A
 * negative odd index counts as odd too, since -1 % 2 is -1.
 */
function Page({ index }: { index: number }) {
  const background = `var(--mv-gradient-brand${index % 2 ? '' : '-soft'})`;
  return <div style={{ display: 'grid', placeContent: 'center', background }}>{index + 1}</div>;
}

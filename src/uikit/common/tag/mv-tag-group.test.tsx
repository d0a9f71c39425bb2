// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvTagGroup } from './mv-tag-group';

// Equal labels move to the end and then go. Were the tags keyed by label, an "Other" could outlive
// its item and show up in the final text.
it('keeps none of two equal tags that have gone', () => {
  const group = (...labels: string[]) => (
    <MvTagGroup
      items={labels.map((label, value) => ({ value, label, enabled: true }))}
      selectedValue={0}
      onSelected={() => {}}
      spacing={8}
    />
  );
  const draw = mountInTest(group('Hot', 'Other', 'Other', 'Music'));
  draw(group('Hot', 'Music', 'Other', 'Other'));
  draw(group('Hot', 'Dance'));
  expect(document.body.textContent).toBe('HotDance');
});

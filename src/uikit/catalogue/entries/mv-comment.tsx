/*
 * Shows MvComment with and without actions, and makes its tap areas tell themselves apart. Every
 * callback writes a name into one state, which is printed at the end of the header, so a tap on an
 * action that also reached the comment would show up there.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvComment } from '@/uikit/data-display/comment/mv-comment';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvComment',
  sections: () => [
    { title: 'tap its parts', cases: { 'with actions': <Comment />, 'without any': <Comment isPlain /> } },
  ],
};

function Comment({ isPlain = false }: { isPlain?: boolean }) {
  const [told, tell] = useState('');
  // The name serves as key, visible text and reported value, so the names within one comment have
  // to differ.
  const action = (name: string) => (
    <MvTapSurface key={name} onTap={() => tell(name)}>
      {name}
    </MvTapSurface>
  );
  return (
    <MvComment
      avatar={<MvSvg icon={MvSvgIcon.defaultAvatar} size={36} />}
      header={`${pick('小满 · 3小时前', 'Xiaoman · 3 hours ago')} ${told}`}
      content={pick(
        '这条裙子比图片里还好看，面料很软，洗过两次也没有变形。',
        'Even prettier than in the picture, soft, and still in shape after two washes.',
      )}
      actions={isPlain ? [] : [pick('回复', 'Reply'), pick('赞 12', '12 likes')].map(action)}
      padding="8px 0"
      onTap={() => tell('onTap')}
      onLongPress={() => tell('onLongPress')}
    />
  );
}

/*
 * Plays PAG animations from assets, the network and raw bytes, each in a Player of its own.
 * Nothing is mounted until the button is pressed; each press starts a new round, and the button's
 * label tells the latest event.
 */
import { useState } from 'react';
import { MvButton } from '@/uikit/common/button/mv-button';
import { type MvPagAssetSource, MvPagAssetView } from '@/uikit/common/effects/mv-pag-asset-view';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * Only the file name varies: huashu becomes assets/pag/live_gift/huashu.pag. The same name is the
 * title of the case.
 */
const gift = (name: string) => (
  <Player source={{ type: 'asset', data: `assets/pag/live_gift/${name}.pag` }} />
);

export const entry: CatalogueEntry = {
  title: 'MvPagAssetView',
  sections: () => [
    {
      title: 'asset',
      inRow: true,
      cases: Object.fromEntries(
        ['bixin_tutu', 'fashe_aixin', 'huashu', 'zhihe'].map((name) => [name, gift(name)]),
      ),
    },
    {
      title: 'network and bytes',
      inRow: true,
      cases: {
        'a file of the service': <Player source={{ type: 'network', data: '/pictures/post/cat/1.webp' }} />,
        'not there': <Player source={{ type: 'network', data: '/pictures/not/there.pag' }} />,
        'a file that only phones can read': (
          <Player source={{ type: 'bytes', data: new Uint8Array([80, 65, 71]) }} />
        ),
      },
    },
  ],
};

function Player({ source }: { source: MvPagAssetSource }) {
  // Zero means not played yet, which keeps the view out of the tree.
  const [round, setRound] = useState(0);
  const [told, tell] = useState('play');
  const play = () => {
    // The round is the view's key, so going from 1 to 2 unmounts the old view and mounts a fresh
    // one. With an unchanged key React would keep the view and its state.
    setRound(round + 1);
    // This replaces the label of the last round, such as onEnd, until the new view reports its
    // own.
    tell('plays');
  };
  return (
    <div style={{ display: 'grid', justifyItems: 'start', gap: 8, width: 140 }}>
      <div style={{ width: '100%', height: 240, background: 'var(--mv-state-inverse-surface)' }}>
        {round > 0 && (
          <MvPagAssetView
            key={round}
            source={source}
            width="100%"
            height="100%"
            onEnd={() => tell('onEnd')}
            onCancel={() => tell('onCancel')}
          />
        )}
      </div>
      <MvButton variant="gray" size="small" label={told} onPressed={play} />
    </div>
  );
}

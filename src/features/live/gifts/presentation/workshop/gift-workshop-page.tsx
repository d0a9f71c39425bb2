/*
 * Shows the combo button alone on a dark page, counts its hits and prints the last five of its
 * expiry and flush events. The button reads the count from an observable object, while the log is
 * ordinary state that redraws the page.
 */
import { useState } from 'react';
import { ObservableCount } from '../combo-button/combo-count';
import { comboSky, LiveGiftComboHitButton } from '../combo-button/live-gift-combo-hit-button';

export function GiftWorkshopPage() {
  // The initialiser keeps one counter for as long as the page is mounted; a new one at each render
  // would lose the hits.
  const [count] = useState(() => new ObservableCount());
  const [log, setLog] = useState<string[]>([]);
  return (
    <div
      {...comboSky}
      style={{
        position: 'absolute',
        inset: 0,
        display: 'grid',
        placeItems: 'center',
        background: '#17112C',
        color: '#fff',
      }}
    >
      <LiveGiftComboHitButton
        comboCount={count}
        onComboHit={() => {
          count.set(count.count + 1);
          return true;
        }}
        onCountdownExpired={() => setLog((l) => [...l, 'expired'])}
        onFlushRemainder={() => setLog((l) => [...l, 'flush'])}
        onPressingChanged={() => {}}
      />
      <p>{log.slice(-5).join(' ')}</p>
    </div>
  );
}

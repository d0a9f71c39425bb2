/*
 * Shows a bottom sheet with the places a phone number can belong to. showAreaCodes opens it with
 * Areas as its content, which draws one row per entry of the table. Nothing is handed back to the
 * caller: a tap on a served row just closes the sheet.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './area-code-sheet.module.css';

/**
 * Each name is a function, so the language is picked when the row is drawn and not once when the
 * module loads. The code doubles as the React key, so two places that share one, as countries
 * under +1 do, would clash.
 */
const areas: readonly { readonly name: () => string; readonly code: string; readonly isServed?: true }[] = [
  { name: () => pick('中国大陆', 'Mainland China'), code: '+86', isServed: true },
  { name: () => pick('中国香港', 'Hong Kong, China'), code: '+852' },
  { name: () => pick('中国澳门', 'Macau, China'), code: '+853' },
  { name: () => pick('中国台湾', 'Taiwan, China'), code: '+886' },
  { name: () => pick('美国', 'USA'), code: '+1' },
  { name: () => pick('日本', 'Japan'), code: '+81' },
  { name: () => pick('英国', 'UK'), code: '+44' },
];

/** Where numbers can come from. The mainland is the only place that is served yet, so choosing it changes nothing. */
export function showAreaCodes(screen: ScreenContext): void {
  void MvBottomSheet.show(screen, <Areas />, {
    title: pick('选择国家或地区', 'Select Country or Region'),
  });
}

function Areas() {
  const sheet = useScreen();
  return (
    <div className={styles.areas}>
      {areas.map(({ name, code, isServed }) => (
        <MvTapSurface
          key={code}
          className={`${styles.area} ${isServed ? '' : styles.unserved}`}
          disabled={!isServed}
          onTap={() => sheet.close()}
        >
          <span>{name()}</span>
          <span>{code}</span>
        </MvTapSurface>
      ))}
    </div>
  );
}

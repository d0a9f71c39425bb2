/** What the live rooms' settings sheets are made of: sections with a grey title, and rows with a switch. */
import type { ReactNode } from 'react';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import styles from './settings-sheet-parts.module.css';

export function LiveRoomSettingsSheetScrollBody({ children }: { readonly children: ReactNode }) {
  return <div className={styles.body}>{children}</div>;
}

export interface LiveRoomSettingsSectionProps {
  readonly title: string;
  /** Stands at the title's end. */
  readonly action?: ReactNode;
  readonly children: ReactNode;
}

/**
 * Without an `action` the header holds the title alone, as React draws nothing for undefined.
 */
export function LiveRoomSettingsSection({ title, action, children }: LiveRoomSettingsSectionProps) {
  return (
    <section className={styles.section}>
      <div className={styles.header}>
        <h3 className={styles.title}>{title}</h3>
        {action}
      </div>
      {children}
    </section>
  );
}

export interface LiveRoomSettingsSwitchRowProps {
  readonly label: string;
  /**
   * The row keeps no state of its own, so the owner has to pass the new value back in after
   * `onChanged`.
   */
  readonly value: boolean;
  /**
   * Gets what the switch should show next. Owners whose settings say what is off, like the gift
   * rows, turn it round themselves.
   */
  readonly onChanged: (value: boolean) => void;
}

/**
 * The label is given to the switch as well, because the text beside it is a plain span with no tie
 * to the control.
 */
export function LiveRoomSettingsSwitchRow({ label, value, onChanged }: LiveRoomSettingsSwitchRowProps) {
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      <MvSwitch
        value={value}
        onChanged={onChanged}
        semanticLabel={label}
        activeColor="#3ac85a"
        inactiveColor="#e4e4e4"
      />
    </div>
  );
}

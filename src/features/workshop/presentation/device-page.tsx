/*
 * Draws a row for each trial in deviceTrials and runs it on a tap, with a first row for the latest
 * event of the device environment. A trial gets the container and a function for telling news, and
 * whatever it tells replaces the text of its own row. Errors take the same path, so a trial need
 * not catch anything itself.
 */
import { useState } from 'react';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { deviceEnvironmentEventsProvider } from '@/shared/device/device-environment-source';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { deviceTrials } from './device-trials';
import styles from './rows-page.module.css';

/** The services of the device, each with a row to try it, and what the host has observed last. */
export function DevicePage() {
  const { navigator } = useScreen();
  // Trials are plain functions and cannot use hooks, so the page hands them the container to read
  // services from.
  const container = useContainer();
  const event = useWatch(deviceEnvironmentEventsProvider);
  const [outcomes, setOutcomes] = useState<Readonly<Record<string, string>>>({});

  const run = async (name: string) => {
    // Bound to one row and free to be called many times, even after the trial has returned, as a
    // download does with its progress. The update starts from the latest outcomes, so trials
    // running side by side keep each other's texts.
    const tell = (outcome: string) => setOutcomes((known) => ({ ...known, [name]: outcome }));
    try {
      // The await belongs inside the try: without it a rejected promise would pass the catch by,
      // and only a direct throw would reach the row.
      await deviceTrials[name]?.(container, tell);
    } catch (error) {
      tell(String(error));
    }
  };

  return (
    <div className={styles.page}>
      <header className={styles.bar}>
        <MvTapSurface onTap={() => navigator.back()}>
          <span className={styles.back}>‹</span>
        </MvTapSurface>
        <h1>设备</h1>
      </header>
      <div className={styles.rows}>
        <div className={styles.row}>
          <span>
            <strong>设备环境</strong>
            <small>{event && Object.values(event).join(' ')}</small>
          </span>
        </div>
        {Object.keys(deviceTrials).map((name) => (
          <MvTapSurface key={name} onTap={() => run(name)}>
            <div className={styles.row}>
              <span>
                <strong>{name}</strong>
                <small data-trial={name}>{outcomes[name] ?? '轻触试一试'}</small>
              </span>
            </div>
          </MvTapSurface>
        ))}
      </div>
    </div>
  );
}

/*
 * Draws a folding panel with the server address and stream key for an encoder, and nothing while
 * there are no credentials. Whether the panel is open is local state, but whether the key is
 * readable belongs to the controller, so folding the panel does not by itself hide a revealed key.
 * Both values use the same row, which shows the text it is given and leaves copying to its caller.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { copyText } from '@/uikit/common/copy/copy-text';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { useInVisit } from '../../room/visit/use-visit';
import { liveObsPrepublishControllerProvider } from '../../session/anchor/encoder';
import styles from './encoder-credentials.module.css';

/** Where an encoder sends its pictures, and with what key. */
export function LiveObsCredentialPanel() {
  const screen = useScreen();
  const container = useContainer();
  const { credentials, isKeyRevealed } = useInVisit(liveObsPrepublishControllerProvider, (state) => state);
  const [isOpen, setOpen] = useState(false);
  // Stands after the hooks, because React needs the same hooks to run on every render, with or
  // without credentials.
  if (!credentials) return null;

  // streamKey stays whole here. Only the displayed value passes through the mask, so the copy
  // button yields the full key even while it is hidden.
  const { serverUrl, streamKey } = credentials;
  const encoder = container.handle(liveObsPrepublishControllerProvider);
  return (
    <section className={styles.panel}>
      <MvTapSurface className={styles.header} aria-expanded={isOpen} onTap={() => setOpen(!isOpen)}>
        <span>{pick('推流信息', 'Stream information')}</span>
        <LineGlyph path={isOpen ? 'M20 65l30-30 30 30' : 'M20 35l30 30 30-30'} strokeWidth={10} />
      </MvTapSurface>
      {isOpen && (
        <>
          <CredentialRow
            label={pick('服务器地址', 'Server address')}
            value={serverUrl}
            onCopy={() => void copyText(screen, serverUrl, pick('服务器地址已复制', 'Server address copied'))}
          />
          <CredentialRow
            label={pick('串流密钥', 'Stream key')}
            value={isKeyRevealed ? streamKey : maskStreamKey(streamKey)}
            onCopy={() => void copyText(screen, streamKey, pick('串流密钥已复制', 'Stream key copied'))}
          />
          <MvTapSurface
            className={styles.reveal}
            onTap={() => (isKeyRevealed ? encoder.hideStreamKey() : encoder.revealStreamKey())}
          >
            {isKeyRevealed
              ? pick('隐藏串流密钥', 'Hide stream key')
              : pick('显示串流密钥', 'Show stream key')}
          </MvTapSurface>
          <p className={styles.warning}>
            {pick(
              '串流密钥相当于本场直播的登录密码，请勿泄露给他人。',
              'The stream key is the password for this live session. Keep it private.',
            )}
          </p>
        </>
      )}
    </section>
  );
}

/**
 * A key of four characters or fewer is hidden entirely, since slice(-4) would return all of it.
 * Longer ones keep their last four: 'abcdefgh' becomes '********efgh'. The number of stars is
 * fixed, so it does not tell the key's length.
 */
export const maskStreamKey = (key: string): string => (key.length <= 4 ? '****' : `********${key.slice(-4)}`);

interface CredentialRowProps {
  /**
   * Also part of the copy button's accessible name, such as 'Copy Stream key'.
   */
  readonly label: string;
  /**
   * The text on display, which may be masked and so need not equal what onCopy copies.
   */
  readonly value: string;
  readonly onCopy: () => void;
}

function CredentialRow({ label, value, onCopy }: CredentialRowProps) {
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      <span className={styles.value}>{value}</span>
      <MvTapSurface className={styles.copy} aria-label={pick(`复制${label}`, `Copy ${label}`)} onTap={onCopy}>
        <LineGlyph path="M34 34h48v48h-48z M66 34v-16h-48v48h16" strokeWidth={8} />
      </MvTapSurface>
    </div>
  );
}

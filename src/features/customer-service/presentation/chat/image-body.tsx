/*
 * Draws a picture message by its send status. A sent one is a fixed square that loads from its
 * address and opens the gallery on a tap; any other shows the local file under a veil with the
 * progress or the failure. ImageBody decides whether a retry is possible, and OutgoingImage takes
 * a missing onRetry as a sign that it isn't.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useLocalPicture } from '@/shared/chat/outgoing/use-local-picture';
import { ChatSendStatus } from '@/shared/chat/timeline/timeline-message';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { flightTag } from '@/uikit/flight/use-flight';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { ChatMessageEntity } from '../../domain/chat-message';
import styles from './image-body.module.css';

/** The longest side. */
const SIDE = 120;

export interface ImageBodyProps {
  readonly message: ChatMessageEntity;
  readonly onRetry: ((id: string) => void) | undefined;
  /** Shows it large, among the others of the conversation. */
  readonly onOpen: (id: string) => void;
}

/** By which a picture flies into the gallery. */
export const imageTagOf = ({ id }: ChatMessageEntity): string => `customer-service-image-${id}`;

/** A picture in the conversation, and how far it has come. */
export function ImageBody({ message, onRetry, onOpen }: ImageBodyProps) {
  const { id, content, sendStatus, localImage } = message;
  // Without an address there is nothing to enlarge, so a sent picture with empty content takes no
  // tap.
  if (sendStatus === ChatSendStatus.sent)
    return (
      <MvTapSurface
        className={`${styles.box} ${styles.sent}`}
        style={{ width: w(SIDE), height: w(SIDE) }}
        aria-label={pick('查看图片', 'View picture')}
        onTap={content ? () => onOpen(id) : undefined}
        {...flightTag(imageTagOf(message))}
      >
        <MvNetImage url={content} width="100%" height="100%" fit="contain" />
      </MvTapSurface>
    );
  const hasFailed = sendStatus === ChatSendStatus.failed;
  // A retry needs something to send: the address of a finished upload or the local file. With
  // neither, the veil says that the picture is gone.
  const canRetry = hasFailed && onRetry !== undefined && Boolean(content || localImage);
  return <OutgoingImage message={message} hasFailed={hasFailed} onRetry={canRetry ? onRetry : undefined} />;
}

interface OutgoingImageProps extends Pick<ImageBodyProps, 'message' | 'onRetry'> {
  readonly hasFailed: boolean;
}

function OutgoingImage({ message, hasFailed, onRetry }: OutgoingImageProps) {
  // Progress is a fraction that is held between 0 and 1 before rounding: 0.456 shows as 46%, and
  // 1.2 as 100%. Missing progress counts as 0.
  const { id, content, uploadProgress = 0, localImage } = message;
  const address = useLocalPicture(localImage);
  // Equal sides give a full square until the picture has loaded and its real size is known. Sizes
  // of 0 are ignored on load, which keeps the division below from running into zero.
  const [shape, setShape] = useState({ width: 1, height: 1 });
  // Fits the longer side to SIDE and keeps the proportions: 400 × 300 gives 120 / 400 = 0.3, so
  // the box is 120 × 90. Small pictures are enlarged in the same way.
  const scale = SIDE / Math.max(shape.width, shape.height);
  // With an address it is up there, whenever that was.
  const percent = content ? 100 : Math.round(Math.min(1, Math.max(0, uploadProgress)) * 100);
  // The outer place keeps the size of the sent picture, so the messages around it don't move when
  // the box changes shape or the status turns to sent.
  return (
    // Where it stands once it is there.
    <div className={styles.place} style={{ width: w(SIDE), height: w(SIDE) }}>
      <MvTapSurface
        className={styles.box}
        style={{ width: w(shape.width * scale), height: w(shape.height * scale) }}
        onTap={onRetry && (() => onRetry(id))}
      >
        {address && (
          <img
            className={styles.picture}
            src={address}
            alt=""
            onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) =>
              width > 0 && height > 0 && setShape({ width, height })
            }
          />
        )}
        {hasFailed ? (
          <div className={`${styles.veil} ${styles.failed}`}>
            {pick('上传失败', 'Upload failed')}
            <span className={styles.hint}>
              {onRetry ? pick('点击重试', 'Tap to retry') : pick('图片已失效', 'Image unavailable')}
            </span>
          </div>
        ) : (
          <div className={styles.veil}>{percent}%</div>
        )}
      </MvTapSurface>
    </div>
  );
}

import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { MvImage, type MvImageFrame, type MvImagePreviewing } from './mv-image';

export interface MvNetImageProps extends MvImageFrame, MvImagePreviewing {
  /** A path on the server or a whole address. */
  readonly url: string;
  /** False says that the address is final. */
  readonly applyBaseUrl?: boolean | undefined;
}

/** A picture of the server. In the gallery it opens itself, unless there are others to show with it. */
export function MvNetImage({ url, applyBaseUrl, previewImages, ...image }: MvNetImageProps) {
  const address = resolveImageUrl(url, applyBaseUrl);
  const itself = address ? [{ sourceType: 'network', url: address, resolveAgainstBase: false } as const] : [];
  return <MvImage image={address} previewImages={previewImages ?? itself} {...image} />;
}

import { MvImage, type MvImageFrame } from './mv-image';

/** A picture of the app: a member of `AppLocalImageEnum` or of a feature's own catalogue. */
export type MvLocalImageSource = string;

export interface MvLocalImageProps
  extends Pick<MvImageFrame, 'width' | 'height' | 'fit' | 'errorView' | 'alignment' | 'gapless'> {
  readonly image: MvLocalImageSource;
}

export function MvLocalImage(props: MvLocalImageProps) {
  return <MvImage {...props} />;
}

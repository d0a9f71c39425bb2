import { w } from '@/uikit/foundation/design-units';

export interface NoticePicturesProps {
  readonly camera: string;
  readonly camcorder: string;
  readonly upwards: string;
  /** What it has come to. */
  readonly outcome: string;
}

/** A broadcast, and what the platform makes of it. */
export function NoticePictures({ camera, camcorder, upwards, outcome }: NoticePicturesProps) {
  const picture = (source: string, size: number, opacity = 1) => (
    <img src={source} alt="" style={{ width: w(size), height: w(size), opacity }} />
  );
  return (
    <>
      {picture(camera, 44)}
      {picture(camcorder, 44, 0.6)}
      {picture(upwards, 24)}
      {picture(outcome, 52)}
    </>
  );
}

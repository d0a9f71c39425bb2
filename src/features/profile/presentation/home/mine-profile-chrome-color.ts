import { Log } from '@/core/log/log';
import { provideAsyncFamily } from '@/core/state/provider';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { type Colour, cornerColour, plainHeaderColour } from '../../domain/corner-colour';

/** As large as the corners need it. */
const SIZE = 64;

/** The colour that a profile's top bar takes from the picture behind it. One that can't be read gives the usual one. */
export const mineProfileChromeColorProvider = provideAsyncFamily(
  'mineProfileChromeColorProvider',
  async (_, picture: string): Promise<Colour> => {
    try {
      return cornerColour(await pixelsOf(picture ? resolveImageUrl(picture) : AppLocalImageEnum.mineHeader));
    } catch (error) {
      Log.w('头图四角主题色提取失败，使用回退色', error);
      return plainHeaderColour;
    }
  },
  { key: (picture) => picture.trim(), grace: 60_000 },
);

async function pixelsOf(address: string): Promise<ImageData> {
  const picture = new Image();
  // Another server's pixels can be read only where it lets us.
  picture.crossOrigin = 'anonymous';
  picture.src = address;
  await picture.decode();
  const canvas = new OffscreenCanvas(SIZE, SIZE).getContext('2d', { willReadFrequently: true });
  if (!canvas) throw new Error('无法读取头图像素');
  canvas.drawImage(picture, 0, 0, SIZE, SIZE);
  return canvas.getImageData(0, 0, SIZE, SIZE);
}

export const cssColour = (colour: Colour) =>
  `rgb(${colour.map((channel) => Math.round(channel * 255)).join(' ')})`;

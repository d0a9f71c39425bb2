import { Observable } from '@/core/async/observable';
import type { Rect, Size } from '@/uikit/flight/rect';
import type { Vector } from '@/uikit/gestures/vector';
import { type Corner, largestFrame, moveFrame, pullCorner, turnFrame, zoomFrame } from './crop-frame';

/** Canvases of phones hold no more. */
const LONGEST_SIDE = 4096;
const JPEG_QUALITY = 0.9;

/** One picture while it is being cropped: how it is turned, and what will be cut out of it. */
export class CropSession extends Observable {
  /** Clockwise. It only counts on, so that the picture turns the short way. */
  quarterTurns = 0;
  /** The part to cut out, in pixels of the turned picture. */
  frame: Rect;
  /** What the screen is filled with. It is the frame, except while a corner is pulled. */
  shown: Rect;

  constructor(
    readonly image: HTMLImageElement,
    /** The shape that the frame keeps whatever happens. */
    private readonly lockedRatio: number | null,
    initialRatio: number | null,
  ) {
    super();
    this.frame = largestFrame(this.size, lockedRatio ?? initialRatio);
    this.shown = this.frame;
  }

  /** Of the picture as it is turned now. */
  get size(): Size {
    const { naturalWidth, naturalHeight } = this.image;
    return this.quarterTurns % 2 === 0
      ? { width: naturalWidth, height: naturalHeight }
      : { width: naturalHeight, height: naturalWidth };
  }

  move(by: Vector): void {
    this.frameAndShow(moveFrame(this.frame, by, this.size));
  }

  zoom(times: number, around: Vector): void {
    this.frameAndShow(zoomFrame(this.frame, times, around, this.size));
  }

  pull(corner: Corner, to: Vector): void {
    this.frame = pullCorner(this.frame, corner, to, this.size, this.lockedRatio);
    this.tellAll();
  }

  /** The finger has let go. */
  settle(): void {
    this.frameAndShow(this.frame);
  }

  turn(quarters: 1 | -1): void {
    for (let turn = (quarters + 4) % 4; turn > 0; turn--) {
      this.frame = turnFrame(this.frame, this.size);
      this.quarterTurns++;
    }
    if (quarters < 0) this.quarterTurns -= 4;
    const { width, height } = this.frame;
    const keepsShape = this.lockedRatio === null || Math.abs(width / height / this.lockedRatio - 1) < 0.01;
    this.frameAndShow(keepsShape ? this.frame : largestFrame(this.size, this.lockedRatio));
  }

  /** The part as a picture of its own, of the given type if that can be written. */
  async cut(type: string | null): Promise<Blob> {
    const { frame, image, size } = this;
    const scale = Math.min(1, LONGEST_SIDE / Math.max(frame.width, frame.height));
    const inPixels = (length: number) => Math.max(1, Math.round(length * scale));
    const canvas = new OffscreenCanvas(inPixels(frame.width), inPixels(frame.height));
    const context = canvas.getContext('2d');
    if (!context) throw new Error('There is no canvas to draw on');
    const isPng = type === 'image/png';
    if (!isPng) {
      // Where the picture is transparent, a JPEG would be black.
      context.fillStyle = '#fff';
      context.fillRect(0, 0, canvas.width, canvas.height);
    }
    context.scale(scale, scale);
    context.translate(size.width / 2 - frame.x, size.height / 2 - frame.y);
    context.rotate((this.quarterTurns * Math.PI) / 2);
    context.drawImage(image, -image.naturalWidth / 2, -image.naturalHeight / 2);
    return canvas.convertToBlob({
      type: isPng ? type : 'image/jpeg',
      quality: JPEG_QUALITY,
    });
  }

  private frameAndShow(frame: Rect): void {
    this.frame = frame;
    this.shown = frame;
    this.tellAll();
  }
}

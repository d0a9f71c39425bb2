import { FocusNode } from '@/uikit/form/input/focus-node';

/** Several fields that share a keyboard and an emoji panel: to what stands beneath them they are one. */
export class SharedFocus extends FocusNode {
  /** The field that has the focus, or had it last. */
  current: FocusNode;

  constructor(private readonly fields: readonly [FocusNode, ...FocusNode[]]) {
    super();
    this.current = fields[0];
    for (const field of fields)
      field.listen(() => {
        if (field.hasFocus) this.current = field;
      });
  }

  override get hasFocus(): boolean {
    return this.fields.some(({ hasFocus }) => hasFocus);
  }

  override requestFocus(): void {
    this.current.requestFocus();
  }

  override unfocus(): void {
    for (const field of this.fields) field.unfocus();
  }

  override readonly listen = (tell: () => void): (() => void) => {
    const stops = this.fields.map((field) => field.listen(tell));
    return () => {
      for (const stop of stops) stop();
    };
  };
}

import { h, r, sp, w } from '../src/uikit/foundation/design-units.ts';

const UNITS = { w, h, r, sp };
const CALL = /(?<![\w-])(w|h|r|sp)\((-?\d*\.?\d+)\)/g;

/** Writes `w(12)` and its kin in style sheets out as lengths that follow the app's frame. */
export function designUnitsInCss() {
  return {
    postcssPlugin: 'design-units',
    Declaration(declaration: { value: string }) {
      if (!declaration.value.includes('(')) return;
      const next = declaration.value.replace(CALL, (_, unit: keyof typeof UNITS, length) =>
        UNITS[unit](Number(length)),
      );
      if (next !== declaration.value) declaration.value = next;
    },
  };
}

/** What controls of the design system add to a page's JavaScript, compressed, with React left out. */
import { gzipSync } from 'node:zlib';
import { build, type Rolldown } from 'vite';

const controls = {
  button: 'common/button/mv-button',
  'icon button': 'common/button/mv-icon-button',
  toast: 'feedback/toast/mv-toast',
  dialog: 'feedback/dialog/mv-dialog',
  sheet: 'feedback/bottom-sheet/mv-bottom-sheet',
  checkbox: 'common/checkbox/mv-svg-checkbox',
  radio: 'common/radio/mv-radio-group',
  switch: 'common/switch/mv-switch',
  stepper: 'common/stepper/mv-input-number',
  menu: 'common/popup-menu-button/mv-popup-menu-button',
  tag: 'common/tag/mv-tag-group',
  text: 'data-display/typography/mv-typography',
  price: 'data-display/price/mv-price',
  tile: 'data-display/tile/mv-tile',
  badge: 'data-display/badge/mv-badge',
};
type Control = keyof typeof controls;

/**
 * Controls share code, so the figures of single controls don't add up to that of a page with
 * several: shared modules are counted once per page.
 */
const pages: Record<string, Control[]> = {
  'button, toast, dialog and sheet': ['button', 'toast', 'dialog', 'sheet'],
  'all of them': Object.keys(controls) as Control[],
  ...Object.fromEntries(Object.keys(controls).map((name) => [name, [name as Control]])),
};

const PAGE = 'page-of-controls';

for (const [name, used] of Object.entries(pages)) {
  // The entry re-exports whole modules. Together with the strict entry signatures below, this
  // keeps the bundler from dropping exports that nobody imports here.
  const code = used.map((control) => `export * from '/src/uikit/${controls[control]}.tsx';`).join('\n');
  const { output } = (await build({
    logLevel: 'error',
    plugins: [
      {
        name: PAGE,
        enforce: 'pre',
        // The entry exists only in memory. Returning the id claims it, and null leaves every other
        // id to the next resolver.
        resolveId: (id) => (id === PAGE ? id : null),
        load: (id) => (id === PAGE ? code : null),
      },
    ],
    build: {
      write: false,
      rolldownOptions: { input: PAGE, external: /^react/, preserveEntrySignatures: 'strict' },
    },
  })) as Rolldown.RolldownOutput;
  // All chunks are compressed as one text: 12,345 bytes print as 12.3 kB.
  console.log(`${(gzipSync(loaded(output)).length / 1000).toFixed(1).padStart(5)} kB  ${name}`);
}

/** The code that comes with a page. What a control fetches only when somebody uses it isn't in it. */
function loaded(output: Rolldown.RolldownOutput['output']): string {
  const files = new Map(output.map((file) => [file.fileName, file]));
  // The bundler puts the entry chunk first in its output.
  const reached = new Set([output[0].fileName]);
  let code = '';
  // A Set's loop also visits names added while it runs, and a name already there isn't added
  // again. So the walk follows imports of imports, takes each chunk once and ends even when chunks
  // import each other.
  for (const name of reached) {
    const file = files.get(name);
    // External modules such as React are listed among the imports but have no file in the output,
    // so they are skipped here, as are assets.
    if (file?.type !== 'chunk') continue;
    code += file.code;
    // `imports` holds static imports only; dynamic ones stand in a separate list that isn't
    // followed.
    for (const imported of file.imports) reached.add(imported);
  }
  return code;
}

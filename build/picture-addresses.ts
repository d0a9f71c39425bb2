import type { Plugin } from 'vite';

const EXPORT = /export \{ default as (\w+) \} from '(?:.*\/(assets\/.+)|(@phosphor-icons\/core)\/(.+))';/g;

/**
 * In development and in tests a catalogue is one module that names its pictures' addresses. A build turns each picture
 * into a module of its own instead, so that a page carries only what it shows; loading hundreds of modules wherever
 * one icon is drawn would cost a second.
 */
export function pictureAddresses(): Plugin {
  return {
    name: 'picture-addresses',
    apply: 'serve',
    enforce: 'pre',
    transform: {
      filter: { id: /\/common\/image\/pictures\// },
      handler: (code) =>
        code.replace(EXPORT, (_, name, file, shapes, shape) => {
          const address = file ?? `node_modules/${shapes}/assets/${shape}`;
          return `const _${name} = '/${address}'; export { _${name} as ${name} };`;
        }),
    },
  };
}

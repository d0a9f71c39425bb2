/*
 * Pins which badge a file name gets and how a byte count reads, with sizes on either side of both
 * unit boundaries.
 */
import { expect, it } from 'vitest';
import { fileKind, formatFileSize } from './file-kind';

it.each([
  ['a.PDF', undefined],
  ['a.tar.gz', 'FILE'],
  ['song.MP3', 'AUD'],
  ['pdf.docx', 'DOC'],
  ['readme', 'FILE'],
  ['zip', 'ZIP'],
])('%s is a %s', (name, label) => expect(fileKind(name)?.label).toBe(label));

it.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1024, '1.0 KB'],
  [1_048_575, '1024.0 KB'],
  [1_048_576, '1.0 MB'],
])('%i bytes read %s', (bytes, text) => expect(formatFileSize(bytes)).toBe(text));

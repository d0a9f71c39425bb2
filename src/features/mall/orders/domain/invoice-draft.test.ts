/*
 * Checks which drafts are refused and with what words, and which addresses count as PDFs.
 */
import { expect, it } from 'vitest';
import { draftOf, faultOf, type InvoiceDraft, isPdfUrl } from './invoice-draft';

/**
 * Filled in just enough to pass: a person needs a name and nothing else.
 */
const draft = { ...draftOf('1', null), headerName: '林' };
/**
 * Fails until a tax number is added: 15, 17, 18 or 20 digits pass, 16 and 19 don't.
 */
const company = { ...draft, header: 'company' } as const;

it.each<[InvoiceDraft, string | null]>([
  [draft, null],
  [{ ...draft, headerName: '  ' }, 'Please enter the invoice header'],
  [{ ...draft, taxNumber: '-' }, null],
  [company, 'Please enter the tax ID'],
  ...[15, 17, 18, 20].map((length): [InvoiceDraft, null] => [
    { ...company, taxNumber: '9'.repeat(length) },
    null,
  ]),
  ...[16, 19].map((length): [InvoiceDraft, string] => [
    { ...company, taxNumber: '9'.repeat(length) },
    'Invalid tax ID format',
  ]),
  [{ ...company, taxNumber: '-'.repeat(15) }, 'Invalid tax ID format'],
  [{ ...draft, email: 'lin@' }, 'Please enter a valid email address'],
])('%j: %s', (form, fault) => expect(faultOf(form)).toBe(fault));

it.each([
  ['/a/1.PDF?x=.png', true],
  ['/a.pdf/1.png', false],
])('%s is a PDF: %s', (url, expected) => expect(isPdfUrl(url)).toBe(expected));

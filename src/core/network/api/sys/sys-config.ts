import { decodeJson } from '../../../json/json-codec';
import { isJsonObject } from '../../../json/json-object';
import { jsonParseString } from '../../../json/json-readers';

/** A text that the service keeps: an agreement, a notice, an instruction. */
export interface SysConfig {
  readonly content: string;
}

/**
 * The text comes in every form that somebody once typed into the service's back office: as an object, as JSON in a
 * text, as such JSON with raw line breaks in it, or as the bare text itself.
 */
export function readSysConfig(data: unknown): SysConfig {
  const value = typeof data === 'string' ? valueIn(data) : data;
  if (typeof value === 'string') return { content: value };
  if (!isJsonObject(value)) throw new Error('Expected sys config object');
  return { content: jsonParseString(value.content) };
}

function valueIn(text: string): unknown {
  const trimmed = text.trim();
  if (trimmed === '') return '';
  try {
    return decodeJson(trimmed);
  } catch (error) {
    const content = contentOfMalformed(trimmed);
    if (content !== null) return content;
    if (/^[{[]/.test(trimmed)) throw error;
    return text;
  }
}

function contentOfMalformed(json: string): string | null {
  const content = /^\s*\{\s*"content"\s*:\s*"([\s\S]*)"\s*\}\s*$/.exec(json)?.[1];
  if (content === undefined) return null;
  const escaped = content.replaceAll('\r', '\\r').replaceAll('\n', '\\n').replaceAll('\t', '\\t');
  try {
    return decodeJson(`"${escaped}"`) as string;
  } catch {
    return content;
  }
}

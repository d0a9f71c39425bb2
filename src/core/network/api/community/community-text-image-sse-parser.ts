import { decodeJson } from '../../../json/json-codec';
import { isJsonObject } from '../../../json/json-object';
import { CommunityTextImageEventDto } from './community-text-image-dto';

/**
 * Reads an event stream. A frame of nothing but comments is a heartbeat, a frame's identifier holds for that frame only,
 * and one that the stream's end cuts off still counts.
 */
export const CommunityTextImageSseParser = {
  async *parse(bytes: ReadableStream<Uint8Array>): AsyncGenerator<CommunityTextImageEventDto, void> {
    let frame = new Frame();
    for await (const line of linesOf(bytes)) {
      if (line !== '') {
        frame.add(line);
        continue;
      }
      if (!frame.isEmpty) yield frame.event();
      frame = new Frame();
    }
    if (!frame.isEmpty) yield frame.event();
  },
};

class Frame {
  private id = '';
  private type = '';
  private data = '';
  private hasComment = false;

  get isEmpty(): boolean {
    return !this.id && !this.type && !this.data && !this.hasComment;
  }

  add(line: string): void {
    if (line.startsWith(':')) {
      this.hasComment = true;
      return;
    }
    const [, name, value = ''] = /^([^:]*)(?:: ?(.*))?$/s.exec(line) ?? [];
    if (name === 'id') this.id = value;
    else if (name === 'event') this.type = value;
    else if (name === 'data') this.data += (this.data && '\n') + value;
  }

  event(): CommunityTextImageEventDto {
    const data = decodeSseData(this.data);
    const sent = isJsonObject(data) ? data : {};
    const type = this.type || (this.hasComment ? 'heartbeat' : 'unknown');
    return CommunityTextImageEventDto.fromJson({ ...sent, id: sent.id ?? this.id, type: sent.type ?? type });
  }
}

function decodeSseData(text: string): unknown {
  const trimmed = text.trim();
  if (trimmed === '') return {};
  try {
    return decodeJson(trimmed);
  } catch {
    return { message: trimmed };
  }
}

/** A line ends with a line feed, a carriage return, or both; also where the two come in different pieces. */
async function* linesOf(bytes: ReadableStream<Uint8Array>): AsyncGenerator<string, void> {
  const reader = bytes.getReader();
  const decoder = new TextDecoder('utf-8', { fatal: true });
  let pending = '';
  let endedInReturn = false;
  try {
    for (let read = await reader.read(); !read.done; read = await reader.read()) {
      const piece = decoder.decode(read.value, { stream: true });
      if (piece === '') continue;
      pending += endedInReturn && piece.startsWith('\n') ? piece.slice(1) : piece;
      endedInReturn = piece.endsWith('\r');
      const lines = pending.split(/\r\n|\r|\n/);
      pending = lines.pop() ?? '';
      yield* lines;
    }
    pending += decoder.decode();
    if (pending !== '') yield pending;
  } finally {
    await reader.cancel();
  }
}

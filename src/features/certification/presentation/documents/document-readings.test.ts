// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { OcrResultDto } from '@/core/network/api/anchor/ocr-api';
import { override } from '@/core/state/container';
import { fileOf } from '@/shared/files/local-file';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { ocrProvider } from '../../data/document-recognition';
import { DocumentReadings } from './document-readings';

/**
 * Rebuilt before each test, so the counts and slices below see only the messages of one test.
 */
let said: string[];
beforeEach(() => {
  said = [];
  // Records only the message; the screen and the toast options are dropped, so no test here
  // notices the type or the dedupe key.
  vi.spyOn(MvToast, 'show').mockImplementation((_, message) => void said.push(message));
});
afterEach(() => vi.restoreAllMocks());

/** Two photos are chosen one after the other; `answers` come when the test says so. */
function twoPhotos() {
  // Filled in the order of the `recognize` calls: index 0 belongs to `a.jpg`, index 1 to `b.jpg`.
  const answers: Deferred<OcrResultDto | null>[] = [];
  const recognize = () => {
    const answer = deferred<OcrResultDto | null>();
    answers.push(answer);
    return answer.promise;
  };
  const { stack, screen } = openTestStack('/mine/personal-real-name-verification', [
    override(ocrProvider, () => ({ recognize })),
  ]);
  const readings = new DocumentReadings(screen);
  const field = new TextEditingController('typed before');
  // Neither read is awaited here. Each one runs up to its recognition before `map` goes on, so on
  // return both answers are pending, two "Recognizing..." have been said and both reads have noted
  // 'typed before'.
  const ended = ['a.jpg', 'b.jpg'].map((name) =>
    readings.read(fileOf(name, new Blob([name])), { kind: 'idCard', done: 'read', texts: [[field, 'name']] }),
  );
  const card = (name: string) => OcrResultDto.fromJson({ name });
  return { stack, readings, field, answers, card, ended: Promise.all(ended) };
}

it('fills the form from the newest photo, whichever is read first', async () => {
  const { field, answers, card, ended } = twoPhotos();
  // The newer answer arrives first; the older then ends without a word, which is why three
  // messages are expected and not four.
  answers[1]?.resolve(card('new'));
  answers[0]?.resolve(card('old'));
  await ended;
  expect([field.text, said]).toEqual(['new', ['Recognizing...', 'Recognizing...', 'read']]);
});

it('leaves what was typed while the photo was being read', async () => {
  const { field, answers, card, ended } = twoPhotos();
  // Differs from the 'typed before' noted at the start, so even the current reading must leave the
  // field alone.
  field.text = 'typed meanwhile';
  for (const answer of answers) answer.resolve(card('misread'));
  await ended;
  expect(field.text).toBe('typed meanwhile');
});

it('says so when there is nothing to read', async () => {
  const { field, answers, ended } = twoPhotos();
  // The failure belongs to the superseded photo and stays silent. The null for the newest one
  // gives the single message left after the two opening ones are sliced off.
  answers[0]?.reject(new Error('No network'));
  answers[1]?.resolve(null);
  await ended;
  expect([field.text, said.slice(2)]).toEqual(['typed before', ['Recognition failed, please try again']]);
});

it('says nothing once the form has gone', async () => {
  const { readings, field, answers, card, ended } = twoPhotos();
  // Ends both readings before any answer is there, so only the two opening messages remain.
  readings.end();
  for (const answer of answers) answer.resolve(card('late'));
  await ended;
  expect([field.text, said.length]).toEqual(['typed before', 2]);
});

// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { OcrResultDto } from '@/core/network/api/anchor/ocr-api';
import { override } from '@/core/state/container';
import { fileOf } from '@/shared/files/local-file';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { ocrProvider } from '../../data/document-recognition';
import { DocumentReadings } from './document-readings';

let said: string[];
beforeEach(() => {
  said = [];
  vi.spyOn(MvToast, 'show').mockImplementation((_, message) => void said.push(message));
});
afterEach(() => vi.restoreAllMocks());

/** Two photos are chosen one after the other; `answers` come when the test says so. */
function twoPhotos() {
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
  const names: (string | null)[] = [];
  const fill = ({ name }: OcrResultDto) => void names.push(name);
  const ended = ['a.jpg', 'b.jpg'].map((name) =>
    readings.read(fileOf(name, new Blob([name])), { kind: 'idCard', done: 'read', fill }),
  );
  const card = (name: string) => OcrResultDto.fromJson({ name });
  return { stack, readings, names, answers, card, ended: Promise.all(ended) };
}

it('fills the form from the newest photo, whichever is read first', async () => {
  const { names, answers, card, ended } = twoPhotos();
  answers[1]?.resolve(card('new'));
  answers[0]?.resolve(card('old'));
  await ended;
  expect([names, said]).toEqual([['new'], ['Recognizing...', 'Recognizing...', 'read']]);
});

it('says so when there is nothing to read', async () => {
  const { names, answers, ended } = twoPhotos();
  answers[0]?.reject(new Error('No network'));
  answers[1]?.resolve(null);
  await ended;
  expect([names, said.slice(2)]).toEqual([[], ['Recognition failed, please try again']]);
});

it('says nothing once the form has gone', async () => {
  const { readings, names, answers, card, ended } = twoPhotos();
  readings.end();
  for (const answer of answers) answer.resolve(card('late'));
  await ended;
  expect([names, said.length]).toEqual([[], 2]);
});

/*
 * Checks under which call number a repeated call goes out, and when nothing is sent at all. `open`
 * wraps a fresh `UnansweredCalls` in an `ask` whose end the test chooses, and notes every attempt
 * in `sent`, which the tests compare. Minutes are passed by hand on the test clock, against the
 * default span of 300,000 ms.
 */
import { expect, it } from 'vitest';
import { testClock } from '../../async/test-clock';
import { ApiException } from '../api-exception';
import { NetworkException } from '../network-exception';
import { UnansweredCalls } from './unanswered-calls';

const clock = testClock();
const MINUTE = 60_000;

type End = 'answered' | 'refused' | 'lost';

/** Under which number each call goes out, as 0 for the first number that there was, 1 for the next. */
function open() {
  const calls = new UnansweredCalls();
  const numbers: string[] = [];
  const sent: number[] = [];
  const ask = (end: End, asked: object = { wants: 'tea' }, hasHappened?: () => Promise<boolean>) => {
    const send = async (callNumber: string) => {
      // Call numbers are random, so a test can't name them. Their place in order of first use
      // stands for them: a number seen first gets 0, its repeat 0 again, and the next new one 1.
      if (!numbers.includes(callNumber)) numbers.push(callNumber);
      sent.push(numbers.indexOf(callNumber));
      if (end === 'refused') throw new ApiException('no');
      if (end === 'lost') throw new NetworkException('lost');
      return 'yes';
    };
    // The overloads take a look or no third argument, not an undefined one, hence two calls.
    const answer = hasHappened ? calls.make(asked, send, hasHappened) : calls.make(asked, send);
    // A failure comes back as its message, so a row of ends runs on after a lost one.
    return answer.catch(({ message }: Error) => message);
  };
  return { calls, sent, ask };
}

it.each<[string, readonly End[], readonly number[]]>([
  ['is the same one while nobody has answered', ['lost', 'lost', 'answered'], [0, 0, 0]],
  ['is another one after an answer', ['lost', 'answered', 'answered'], [0, 0, 1]],
  ['is another one after a refusal', ['refused', 'answered'], [0, 1]],
  ['is still the first one when a later attempt was refused', ['lost', 'refused', 'answered'], [0, 0, 0]],
])('what is asked for again %s', async (_, ends, numbers) => {
  const { ask, sent } = open();
  for (const end of ends) await ask(end);
  expect(sent).toEqual(numbers);
});

it('keeps apart what is asked for, and forgets it with time or when somebody knows', async () => {
  const { calls, ask, sent } = open();
  const [tea, cup] = [{ wants: 'tea' }, { wants: 'cup' }];
  await ask('lost', tea);
  await clock.pass(4 * MINUTE);
  await ask('lost', cup);
  // Tea's first span would end at minute 5. This attempt, at minute 4, moves it to minute 9, so
  // tea is still there at minute 8.
  await ask('lost', tea);
  // It counts from the last attempt on, which may arrive as well.
  await clock.pass(4 * MINUTE);
  expect([calls.has(tea), calls.has(cup), calls.isEmpty]).toEqual([true, true, false]);
  calls.forget(tea);
  expect([calls.has(tea), calls.has(cup), calls.isEmpty]).toEqual([false, true, false]);
  // Minute 9 is exactly the end of cup's span, and that already counts as over. The next call for
  // cup therefore gets a new number, 2.
  await clock.pass(MINUTE);
  expect([calls.has(cup), calls.isEmpty]).toEqual([false, true]);
  await ask('answered', cup);
  expect(sent).toEqual([0, 1, 0, 2]);
});

it('looks whether it has happened, and sends nothing again that has or of which nobody knows', async () => {
  const { ask, sent } = open();
  let seen: boolean | null = true;
  const look = async () => {
    if (seen === null) throw new NetworkException('nobody can look');
    return seen;
  };
  const tea = { wants: 'tea' };
  expect(await ask('lost', tea, look)).toBeNull();
  seen = null;
  expect(await ask('lost', tea, look)).toBe('lost');
  // The look before sending again fails here, and unlike the one after a loss its error isn't
  // caught. So `send` never runs, and `sent` gains nothing.
  expect(await ask('answered', tea, look)).toBe('nobody can look');
  seen = true;
  // What there was before the first attempt tells, not what there was before this one.
  expect(await ask('answered', tea, async () => false)).toBeNull();
  expect(sent).toEqual([0, 1]);
  seen = false;
  expect(await ask('lost', tea, look)).toBe('lost');
  expect(await ask('answered', tea, look)).toBe('yes');
  expect(sent).toEqual([0, 1, 2, 2]);
});

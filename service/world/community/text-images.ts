import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { textCard, textCardPages, textCardSeed } from '../../pictures/text-card';
import { newIds } from '../new-ids';
import { worldPart } from '../world';

export interface Candidate {
  id: string;
  name: string;
  /** Paths on the files' address, one for each page. */
  pages: readonly string[];
}

export interface Progress {
  /** Grows by one with each event of a task. */
  id: number;
  type: string;
  status: 'PROCESSING' | 'PARTIAL_READY' | 'COMPLETED' | 'FAILED';
  progress: number;
  stage: string;
  /** How many candidates there are by then. */
  ready: number;
}

/** What happens to every task, and how many milliseconds after it began. */
const course: readonly (Omit<Progress, 'id'> & { after: number })[] = [
  { after: 0, type: 'accepted', status: 'PROCESSING', progress: 5, stage: '已提交', ready: 0 },
  { after: 300, type: 'matching', status: 'PROCESSING', progress: 25, stage: '匹配模板', ready: 0 },
  { after: 700, type: 'rendering', status: 'PROCESSING', progress: 60, stage: '生成配图', ready: 0 },
  {
    after: 1_300,
    type: 'initial_batch_ready',
    status: 'PARTIAL_READY',
    progress: 100,
    stage: '首批完成',
    ready: 3,
  },
  {
    after: 2_100,
    type: 'candidate_batch_ready',
    status: 'PARTIAL_READY',
    progress: 100,
    stage: '继续生成',
    ready: 6,
  },
  { after: 2_400, type: 'completed', status: 'COMPLETED', progress: 100, stage: '全部完成', ready: 6 },
];

const failure = { type: 'failed', status: 'FAILED', progress: 60, stage: '生成失败', ready: 0 } as const;

/** How tasks go, and what a phone hears of them. The workbench changes it. */
export interface TextImageWays {
  /** A stream that dies ends after each thing that it says; one that is silent says nothing after the first. */
  events: 'steady' | 'dying' | 'silent';
  outcome: 'works' | 'fails';
  /** So many times as long as usual. */
  slowness: number;
  /** How long a preview can be seen after it was asked for. */
  previewSeconds: number;
}

const LONGEST_TEXT = 500;
/** An emoji counts once, whatever it is made of. */
const characters = new Intl.Segmenter();
const LIFE = 30 * 60_000;
const styles = {
  paper: '横线纸',
  dusk: '黄昏',
  night: '星夜',
  letter: '来信',
  bubble: '泡泡',
  plain: '纯色',
} as const;

/** One text on its way to becoming cards. How far it is follows from the time that has passed. */
export class TextImageTask {
  readonly beganAt = clock.now();
  readonly candidates: readonly Candidate[];
  confirmed: Candidate | null = null;
  isCancelled = false;

  constructor(
    readonly id: string,
    readonly ownerId: string,
    readonly text: string,
    newId: () => string,
    private readonly ways: Readonly<TextImageWays>,
  ) {
    const pages = textCardPages(text);
    this.candidates = Object.entries(styles).map(([style, name]) => {
      const id = newId();
      const path = (page: string, at: number) =>
        textCard.path(style as keyof typeof styles, textCardSeed(page, id, at + 1));
      return { id, name, pages: pages.map(path) };
    });
  }

  get status(): string {
    if (this.isCancelled) return 'CANCELLED';
    if (this.confirmed) return 'CONFIRMED';
    return clock.now() > this.beganAt + LIFE ? 'EXPIRED' : (this.events().at(-1)?.status ?? 'PROCESSING');
  }

  get ready(): readonly Candidate[] {
    return this.candidates.slice(0, this.events().at(-1)?.ready ?? 0);
  }

  /** What has happened so far. */
  events(): readonly Progress[] {
    const age = clock.now() - this.beganAt;
    return this.course.flatMap(({ after, ...event }, at) => (after <= age ? [{ ...event, id: at + 1 }] : []));
  }

  /** The next event that is still to come, with the milliseconds until then. */
  next(): number | null {
    const next = this.course[this.events().length];
    return next ? this.beganAt + next.after - clock.now() : null;
  }

  private get course() {
    const { outcome, slowness } = this.ways;
    const rendered = course.findIndex(({ ready }) => ready > 0);
    const way = outcome === 'works' ? course : [...course.slice(0, rendered), { ...failure, after: 1_300 }];
    return way.map((event) => ({ ...event, after: event.after * slowness }));
  }
}

export class TextImages {
  readonly ways: TextImageWays = {
    events: 'steady',
    outcome: 'works',
    slowness: 1,
    previewSeconds: LIFE / 1000,
  };
  private readonly tasks = new Map<string, TextImageTask>();

  constructor(private readonly newId: () => string) {}

  /** The same key of the same person is the same task. */
  begin(ownerId: string, text: string, key: string): TextImageTask {
    if (!text || [...characters.segment(text)].length > LONGEST_TEXT)
      throw new BusinessError('400', `文字内容为1到${LONGEST_TEXT}字`);
    const name = `${ownerId}/${key}`;
    const task =
      this.tasks.get(name) ?? new TextImageTask(this.newId(), ownerId, text, this.newId, { ...this.ways });
    this.tasks.set(name, task);
    return task;
  }

  find(ownerId: string, id: string): TextImageTask {
    const task = [...this.tasks.values()].find((task) => task.id === id && task.ownerId === ownerId);
    if (!task) throw new BusinessError('404', '生成任务不存在');
    return task;
  }
}

export const textImages = worldPart(
  'textImages',
  ({ world }) => new TextImages(() => world.get(newIds).next()),
);

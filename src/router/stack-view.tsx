/**
 * Draws the page stack. Every entry has a layer of its own that stays where it is for as long as the entry lives, so
 * nothing is mounted twice or moved. What follows a finger or a frame is written straight to the layers.
 */
import {
  Component,
  type ComponentType,
  createContext,
  memo,
  type ReactNode,
  startTransition,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { nextFrame } from '../core/async/after-frame';
import { fetchSurely } from '../core/async/fetch-surely';
import { Log } from '../core/log/log';
import type { Entry } from './entry';
import { ignoreStrayTaps } from './ignore-stray-taps';
import { keepFocusInTop } from './keep-focus-in-top';
import type { PageComponent } from './page-route';
import type { PageStack } from './page-stack';
import styles from './stack-view.module.css';
import { EntryContext } from './use-screen';

/** What the app gives the stack to draw where there is no page of a feature. */
export interface StackParts {
  /** The main shell; it places the tabs' pages with `TabPages`. */
  readonly shell: ComponentType;
  /** Stands in a page's place for the moment until its content is there. */
  readonly cover: ComponentType;
  readonly notFound: ComponentType<{ location: string }>;
  /** The page's code could not be fetched, or the page failed while drawing. */
  readonly broken: ComponentType<{ retry: () => void }>;
  /** Pictures that play, each between two layers: `depthOf` says where. */
  readonly surfaces?: ComponentType;
}

/** Never changes, so that an opened page draws none of the others again. */
interface Stage {
  readonly stack: PageStack;
  readonly parts: StackParts;
  readonly layers: Map<Entry, HTMLElement>;
}

const StageContext = createContext<Stage | null>(null);

/** How far the page beneath gives way while another slides over it. */
const GIVE_WAY = 0.25;

export function StackView({ stack, parts }: { stack: PageStack; parts: StackParts }) {
  const [stage] = useState<Stage>(() => ({ stack, parts, layers: new Map() }));
  const root = useRef<HTMLDivElement>(null);
  const Surfaces = parts.surfaces;
  useEffect(() => keepFocusInTop(root.current as HTMLElement, stage.layers, stack), [stage, stack]);
  useEffect(() => ignoreStrayTaps(root.current as HTMLElement, stage.layers, stack), [stage, stack]);
  return (
    <StageContext value={stage}>
      <div ref={root} className={styles.stack}>
        <Layers isInShell={false} />
        {Surfaces && (
          <Guarded broken={Nothing}>
            <Surfaces />
          </Guarded>
        )}
      </div>
    </StageContext>
  );
}

function Nothing() {
  return null;
}

/** Each layer has the place right beneath it free. */
const LAYER = 2;

/** Where an entry's layer lies. */
export function depthOf({ entries }: Pick<PageStack['view'], 'entries'>, entry: Entry): number {
  return (entries.indexOf(entry) + 1) * LAYER;
}

/** The pages of the tabs, for the main shell. */
export function TabPages() {
  return (
    <div className={styles.stack}>
      <Layers isInShell />
    </div>
  );
}

function Layers({ isInShell }: { isInShell: boolean }) {
  const { stack } = useStage();
  const view = useSyncExternalStore(stack.subscribe, () => stack.view);
  return view.entries
    .filter((entry) => (entry.kind === 'page' && entry.tab !== null) === isInShell)
    .map((entry) => (
      <Layer
        key={entry.key}
        entry={entry}
        depth={depthOf(view, entry)}
        isCovered={view.covered.has(entry)}
        isHidden={isInShell && entry.tab !== view.tab}
      />
    ));
}

function useStage(): Stage {
  const stage = useContext(StageContext);
  if (!stage) throw new Error('No page stack above this component');
  return stage;
}

interface LayerProps {
  readonly entry: Entry;
  readonly depth: number;
  readonly isCovered: boolean;
  readonly isHidden: boolean;
}

const Layer = memo(function Layer({ entry, depth, isCovered, isHidden }: LayerProps) {
  const { stack, layers } = useStage();
  const element = useRef<HTMLDivElement>(null);
  const slides = entry.kind === 'page' && entry.tab === null;

  useLayoutEffect(() => {
    const layer = element.current as HTMLDivElement;
    layers.set(entry, layer);
    const stop = slides ? followProgress(entry, layer, stack, layers) : () => {};
    return () => {
      stop();
      layers.delete(entry);
    };
  }, [entry, layers, slides, stack]);

  const isAbove = depth > LAYER;
  useEffect(() => {
    if (!slides || !isAbove) return;
    const page = element.current as HTMLElement;
    let end: (() => void) | null = () => {};
    // The first page has nothing beneath it, and doesn't wait for this code.
    void fetchSurely(() => import('./drag-back')).then(({ dragBack }) => {
      if (end) end = dragBack(page, entry, stack);
    });
    return () => {
      end?.();
      end = null;
    };
  }, [entry, slides, isAbove, stack]);

  const isClear = entry.kind === 'overlay' || entry.route?.ground === 'clear';
  return (
    <div
      ref={element}
      className={`${styles.layer} ${isClear ? '' : styles.page} ${isCovered ? styles.covered : ''}`}
      style={{ zIndex: depth, visibility: isHidden ? 'hidden' : undefined }}
      tabIndex={-1}
      data-location={entry.location?.text}
    >
      <EntryContext value={entry}>
        <Content entry={entry} />
      </EntryContext>
    </div>
  );
});

/** Writes the way of a page in and out to its layer and to the one beneath, which gives way a little. */
function followProgress(
  entry: Entry,
  layer: HTMLElement,
  stack: PageStack,
  layers: ReadonlyMap<Entry, HTMLElement>,
): () => void {
  let givingWay: HTMLElement | undefined;
  const apply = (progress: number) => {
    const isMoving = progress < 1;
    if (entry.route?.motion === 'still') {
      layer.style.background = isMoving ? 'none' : '';
      return;
    }
    if (entry.route?.motion === 'fade') {
      layer.style.opacity = isMoving ? String(progress) : '';
      return;
    }
    layer.style.transform = isMoving ? `translate3d(${(1 - progress) * 100}%, 0, 0)` : '';
    const { entries } = stack.view;
    const beneath = entries
      .slice(0, entries.indexOf(entry))
      .findLast((other) => other.kind !== 'overlay' && other.tab === null);
    givingWay = beneath && layers.get(beneath);
    if (givingWay)
      givingWay.style.transform =
        isMoving && progress > 0 ? `translate3d(${-progress * GIVE_WAY * 100}%, 0, 0)` : '';
  };
  apply(entry.progress.value);
  const stop = entry.progress.listen(apply);
  return () => {
    stop();
    // A page may be taken away while it is only half there.
    if (givingWay) givingWay.style.transform = '';
  };
}

const Content = memo(function Content({ entry }: { entry: Entry }) {
  const { parts } = useStage();
  const Shell = parts.shell;
  const NotFound = parts.notFound;
  return (
    <Guarded broken={parts.broken}>
      {entry.kind === 'shell' ? (
        <Shell />
      ) : entry.draw ? (
        entry.draw()
      ) : entry.route ? (
        <Page entry={entry} />
      ) : (
        <NotFound location={entry.location?.text ?? ''} />
      )}
    </Guarded>
  );
});

/**
 * A page that slides in shows its cover first and its content two frames later, so that the finger is answered at
 * once however much the page holds.
 */
function Page({ entry }: { entry: Entry }) {
  const { stack, parts } = useStage();
  const { route } = entry;
  const [page, setPage] = useState<PageComponent | null>(() =>
    entry.progress.value === 1 && route ? stack.loadedPage(route) : null,
  );
  const [failure, setFailure] = useState<unknown>(null);
  const isThere = page !== null;
  useEffect(() => {
    if (isThere || failure || !route) return;
    let isWanted = true;
    const shown = entry.progress.value === 1 ? null : nextFrame().then(nextFrame);
    Promise.all([stack.load(route), shown]).then(
      ([component]) => isWanted && startTransition(() => setPage(() => component)),
      (error) => isWanted && setFailure(error),
    );
    return () => {
      isWanted = false;
    };
  }, [isThere, failure, route, entry, stack]);
  const Cover = parts.cover;
  const Broken = parts.broken;
  if (failure) return <Broken retry={() => setFailure(null)} />;
  if (!entry.location) return <Cover />;
  const Shown = page;
  const Frame = route?.frame;
  const given = { params: entry.params, extra: entry.extra, location: entry.location };
  if (Frame) return <Frame {...given}>{Shown && <Shown {...given} />}</Frame>;
  return Shown ? <Shown {...given} /> : <Cover />;
}

/** What fails while it is drawn takes nobody else with it. */
export class Guarded extends Component<
  { broken: StackParts['broken']; children: ReactNode },
  { readonly error: unknown }
> {
  override state = { error: null };

  static getDerivedStateFromError(error: unknown) {
    return { error: error ?? new Error('A page failed') };
  }

  override componentDidCatch(error: unknown) {
    Log.e('[StackView] A page failed while drawing', error);
  }

  override render() {
    const Broken = this.props.broken;
    return this.state.error ? <Broken retry={() => this.setState({ error: null })} /> : this.props.children;
  }
}

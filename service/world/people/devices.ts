import type { Random } from '../../random';
import { worldPart } from '../world';

/** How the network treats a device's calls, as a person or a test has set it. */
export interface Fault {
  /**
   * `offline` refuses everything, whatever the other members say. With `lost` the service acts and nobody hears of it;
   * with `cut` the connection closes without a byte as well, whereupon a browser may ask again by itself.
   */
  kind: 'slow' | '503' | 'refused' | 'lost' | 'cut' | 'offline';
  /** The calls that meet it: a path in which `*` stands for anything. */
  path: string;
  server: 'api' | 'files' | null;
  /** For `slow`: how long each call waits. */
  ms: number;
  /** How many calls will still meet it; null for all. */
  times: number | null;
  /** By chance, one call in so many meets it; 1 for each. */
  oneIn: number;
}

/** A fault that each call of a device meets. */
export const always = (kind: Fault['kind'], server: Fault['server'] = null, ms = 0): Fault => ({
  kind,
  path: '*',
  server,
  ms,
  times: null,
  oneIn: 1,
});

export interface Device {
  /** What the person holding it has chosen for its host, by name; the host stand-in obeys. */
  switches: Map<string, unknown>;
  faults: Fault[];
}

export class Devices {
  private readonly known = new Map<string, Device>();

  constructor(private readonly random: Random) {}

  of(name: string): Device {
    const device = this.known.get(name) ?? { switches: new Map(), faults: [] };
    this.known.set(name, device);
    return device;
  }

  /** Whether a call that the fault is meant for meets it. */
  strikes({ oneIn }: Fault): boolean {
    return oneIn <= 1 || this.random.chance(1 / oneIn);
  }

  all(): [name: string, device: Device][] {
    return [...this.known];
  }
}

export const devices = worldPart('devices', ({ random }) => new Devices(random));

import { worldPart } from './world';

/** How the network treats a device's calls, as a person or a test has set it. */
export interface Fault {
  /** `offline` refuses everything, whatever the other members say. */
  kind: 'slow' | '503' | 'refused' | 'offline';
  /** The calls that meet it: a path in which `*` stands for anything. */
  path: string;
  server: 'api' | 'files' | null;
  /** For `slow`: how long each call waits. */
  ms: number;
  /** How many calls will still meet it; null for all. */
  times: number | null;
}

export interface Device {
  /** What the person holding it has chosen for its host, by name; the host stand-in obeys. */
  switches: Map<string, unknown>;
  faults: Fault[];
}

class Devices {
  private readonly known = new Map<string, Device>();

  of(name: string): Device {
    const device = this.known.get(name) ?? { switches: new Map(), faults: [] };
    this.known.set(name, device);
    return device;
  }

  all(): [name: string, device: Device][] {
    return [...this.known];
  }
}

export const devices = worldPart('devices', () => new Devices());

import type { RouteInfo } from '../models/navigation-command';
import type { ParsedUri } from './uri-parser';

/** Knows where the links to one kind of content lead. Each feature has its own. */
export interface RouteResolver {
  /** Nobody else's. */
  readonly name: string;
  supports(resource: string): boolean;
  resolve(link: ParsedUri): RouteInfo;
}

/** The resolvers, the highest priority first, and among equals the first come. */
export class RouteRegistry {
  private entries: readonly { readonly resolver: RouteResolver; readonly priority: number }[] = [];

  /** Takes the place of one with the same name. */
  register(resolver: RouteResolver, priority: number): void {
    this.unregister(resolver.name);
    this.entries = [...this.entries, { resolver, priority }].sort((a, b) => b.priority - a.priority);
  }

  unregister(name: string): void {
    this.entries = this.entries.filter(({ resolver }) => resolver.name !== name);
  }

  match({ resource }: ParsedUri): RouteResolver | null {
    return this.entries.find(({ resolver }) => resolver.supports(resource))?.resolver ?? null;
  }
}

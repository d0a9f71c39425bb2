import type { ComponentType } from 'react';
import { Controller, provideController } from '@/core/state/provider';
import type { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';

/** The side panel that a page lends to the main shell. */
export interface MainShellSidebarRegistration {
  /** The page's own: it opens the panel, and stands for who lends it. */
  readonly owner: MvDrawerInteractiveController;
  readonly Content: ComponentType<{ readonly close: () => void }>;
  /** The shell calls it each time the panel has opened, for its content to be read again. */
  readonly refresh: () => void;
}

export class MainShellSidebarHost extends Controller<MainShellSidebarRegistration | null> {
  protected override build(): null {
    return null;
  }

  register(registration: MainShellSidebarRegistration): void {
    this.state = registration;
  }

  /** A page that leaves late takes nothing away from the one that came after it. */
  unregister(owner: object): void {
    if (this.state?.owner === owner) this.state = null;
  }
}

export const mainShellSidebarHostProvider = provideController(
  'mainShellSidebarHostProvider',
  () => new MainShellSidebarHost(),
  { keep: 'app' },
);

import { Controller, provideController } from '@/core/state/provider';

/** Posts that wait on this device to be finished. Nothing keeps any yet, so the list is empty. */
export class CommunityPostDraftsController extends Controller<readonly never[]> {
  protected override build(): readonly never[] {
    return [];
  }
}

export const communityPostDraftsControllerProvider = provideController(
  'communityPostDraftsControllerProvider',
  () => new CommunityPostDraftsController(),
  { keep: 'app' },
);

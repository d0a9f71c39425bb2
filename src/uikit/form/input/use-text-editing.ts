import { useSyncExternalStore } from 'react';
import type { TextEditingController } from './text-editing-controller';

/** What `select` takes of a text that is being edited; only its change draws the component again. */
export function useTextEditing<S extends string | number | boolean>(
  controller: TextEditingController,
  select: (controller: TextEditingController) => S,
): S {
  return useSyncExternalStore(controller.listen, () => select(controller));
}

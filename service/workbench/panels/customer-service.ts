/*
 * Leads to the page where buyers get their answers.
 */
import type { Panel } from '../panel';

export const customerService: Panel = {
  title: 'Customer service',
  controls: [{ kind: 'link', label: 'Answer the buyers', to: '/workbench/service-desk' }],
};

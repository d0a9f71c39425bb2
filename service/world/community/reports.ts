import { worldPart } from '../world';
import type { Target } from './target';

export interface Report extends Target {
  reporterId: string;
  /** ILLEGAL, SPAM and their like. */
  reason: string;
  content: string;
  evidence: string;
  at: number;
}

/** What people have reported, for somebody to look at. */
export const reports = worldPart('reports', (): Report[] => []);

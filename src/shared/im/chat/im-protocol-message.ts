import type { ImProtocolCard } from './im-protocol-card';

export const imProtocolScenes = ['customer_service', 'private', 'group'] as const;
export type ImProtocolMessageScene = (typeof imProtocolScenes)[number];

interface Base {
  /** What an app shows that doesn't know the type. */
  readonly fallback: string | null;
  readonly scene: ImProtocolMessageScene | null;
}

export interface ImProtocolTextMessage extends Base {
  readonly kind: 'text';
  /** Never empty. */
  readonly text: string;
  readonly format: 'plain' | 'markdown';
}

export interface ImProtocolImageMessage extends Base {
  readonly kind: 'image';
  readonly url: string;
  readonly thumbUrl: string | null;
  readonly mime: string | null;
  readonly size: number | null;
  readonly width: number | null;
  readonly height: number | null;
}

export type ImProtocolCardMessage = Base & { readonly kind: 'card' } & ImProtocolCard;

export interface ImProtocolSystemMessage extends Base {
  readonly kind: 'system';
  readonly text: string;
}

/** Whatever this app can't show. */
export interface ImProtocolUnsupportedMessage extends Base {
  readonly kind: 'unsupported';
  readonly v: number;
  /** As the payload calls it; empty when it is no such message at all. */
  readonly type: string;
  /** The payload's text; empty when only the body made no sense. */
  readonly raw: string;
}

/** What two people, or one and customer service, send each other. */
export type ImProtocolMessage =
  | ImProtocolTextMessage
  | ImProtocolImageMessage
  | ImProtocolCardMessage
  | ImProtocolSystemMessage
  | ImProtocolUnsupportedMessage;

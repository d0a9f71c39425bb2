/*
 * Describes what an operator can do to a live room, at addresses under the phone's own live path.
 * A warning carries a text, a ban a reason and a duration, an ending a reason; the rest carry
 * nothing.
 */
import { banDurations } from '../../world/live/anchor-bans';
import type { Panel } from '../panel';

/**
 * `:device` stays in the address as a placeholder: `at('ban')` gives
 * `/dev/devices/:device/live/ban`.
 */
const at = (what: string) => `/dev/devices/:device/live/${what}`;
/**
 * Shared by the ban and the ending, so both forms start from the same words.
 */
const reason = { name: 'reason', label: 'Reason', value: '直播内容违反平台规范' } as const;

/** Each for the room in which the phone is. */
export const liveOperator: Panel = {
  title: 'Live operator',
  controls: [
    {
      kind: 'action',
      label: 'Warn the anchor',
      at: at('warn'),
      fields: [{ name: 'text', label: 'Warning', value: '请注意着装与言行，保持内容健康' }],
    },
    {
      kind: 'action',
      label: 'Ban the anchor',
      at: at('ban'),
      fields: [
        reason,
        {
          name: 'duration',
          label: 'For',
          value: banDurations[0].name,
          options: banDurations.map(({ name }) => name),
        },
      ],
    },
    { kind: 'action', label: 'End the broadcast', at: at('end'), fields: [reason] },
    { kind: 'action', label: 'Lift the ban of who is signed in', at: at('unban') },
    { kind: 'action', label: 'Mute who is signed in', at: at('mute') },
    { kind: 'action', label: 'Kick who is signed in', at: at('kick') },
  ],
};

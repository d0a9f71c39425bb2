/** Texts that are no talk, by how they look. */

const CONTROL_PAIRS = [
  '"cmd":"liveanchorpreempted"',
  '"reason":"anchor_session_preempted"',
  '"reason":"same_account_device_preempted"',
  '"type":"moderation_updated"',
  '"type":"audience_state_changed"',
];

export const ImSystemSignalFilter = {
  // Looks at the outer brackets only and parses nothing, so `{hello}` passes too.
  looksLikeJsonEnvelope(text: string): boolean {
    const trimmed = text.trim();
    return (
      (trimmed.startsWith('{') && trimmed.endsWith('}')) || (trimmed.startsWith('[') && trimmed.endsWith(']'))
    );
  },

  isLiveControlSignal(text: string): boolean {
    if (!ImSystemSignalFilter.looksLikeJsonEnvelope(text)) return false;
    // Spaces and capitals are removed before comparing, so entries in CONTROL_PAIRS must be lower
    // case and without spaces.
    const compact = text.replace(/\s+/g, '').toLowerCase();
    // All three must occur, in whatever order.
    const isEvent = ['"scene":"live_room"', '"kind":"event"', '"type":"'].every((pair) =>
      compact.includes(pair),
    );
    return isEvent || CONTROL_PAIRS.some((pair) => compact.includes(pair));
  },
};

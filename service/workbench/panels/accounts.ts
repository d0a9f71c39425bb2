/*
 * Describes the controls around signing in: the SIM card and WeChat identity of each phone, how
 * one-click login ends, sessions that run out, and the accounts and messages that the service
 * holds. It is data alone, which the workbench draws and turns into requests.
 */
import { type Panel, switchChoice } from '../panel';

/**
 * Both actions post here and differ only in `what`.
 */
const sessionsAt = '/dev/devices/:device/sessions/expire';

/**
 * The lists are read again each second while the panel is open, so a new message turns up by
 * itself. The minutes start as a number and are therefore sent as one.
 */
export const accounts: Panel = {
  title: 'Accounts',
  controls: [
    switchChoice('sim.number', 'SIM card', [
      { label: '138 0013 8000', value: null },
      { label: '138 0013 8001', value: '13800138001' },
      { label: '199 0000 0001, new here', value: '19900000001' },
      { label: 'None', value: 'none' },
    ]),
    switchChoice('sim.answer', 'One-click login', [
      { label: 'Works', value: null },
      { label: 'Cancelled', value: 'cancelled' },
      { label: 'Fails', value: 'failed' },
    ]),
    switchChoice('wechat.identity', 'WeChat identity', [
      { label: 'Its own', value: null },
      { label: 'Bound to 138 0013 8000', value: 'known' },
      { label: 'Another one', value: 'another' },
    ]),
    { kind: 'action', label: 'Make the access token run out', at: sessionsAt, body: { what: 'access' } },
    { kind: 'action', label: 'Make the whole session run out', at: sessionsAt, body: { what: 'refresh' } },
    {
      kind: 'list',
      at: '/dev/accounts',
      columns: { mobile: 'Accounts', password: 'Password', name: 'Name', mayGoLive: 'Role' },
    },
    {
      kind: 'action',
      label: 'Mute by the platform',
      at: '/dev/accounts/mute',
      fields: [
        { name: 'mobile', label: 'Account', value: '13800138000' },
        { name: 'minutes', label: 'Minutes, 0 to end it', value: 1 },
      ],
    },
    {
      kind: 'action',
      label: 'Give the account up',
      at: '/dev/accounts/give-up',
      fields: [{ name: 'mobile', label: 'Account', value: '13800138005' }],
    },
    { kind: 'list', at: '/dev/sms', columns: { at: 'Messages', mobile: 'To', text: 'Text' } },
  ],
};

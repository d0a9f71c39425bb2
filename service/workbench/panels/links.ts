/*
 * Describes a panel that brings a link into the app as an event of the host, and that sets two
 * switches: whether other apps are on the phone, and how web pages load.
 */
import { type Action, hostEvent, type Panel, switchChoice } from '../panel';

/**
 * The event's `arguments` is the link itself, typed or picked. `field` is spread last, so it can
 * replace the label and the value and add options, while what it leaves out keeps the defaults
 * here.
 */
const arriving = (label: string, field: Partial<NonNullable<Action['fields']>[number]>): Action => ({
  ...hostEvent(label, { channel: 'morvane/navigation_deep_link', method: 'onLink' }),
  fields: [{ name: 'arguments', label: 'Link', value: '', ...field }],
});

/** Links that other applications open in this one, and what becomes of those that lead out of it. */
export const links: Panel = {
  title: 'Links',
  controls: [
    arriving('Arrives from outside', { value: 'mv://product/1' }),
    arriving('Arrives from outside', {
      label: 'One of these',
      value: 'mv://live/room/1?from=share',
      options: [
        'mv://live/room/1?from=share',
        'mv://user/profile/1',
        'https://localhost/share/community/post/1',
        'https://localhost/wechat/share/live/1',
        'https://localhost/share/nothing/1',
        'javascript:alert(1)',
      ],
    }),
    switchChoice('phone.has-other-apps', 'WeChat, Alipay and others', [
      { label: 'Not installed', value: null },
      { label: 'Installed', value: true },
    ]),
    switchChoice('web.fault', 'Web pages', [
      { label: 'Load', value: null },
      { label: 'No connection', value: 'net::ERR_INTERNET_DISCONNECTED' },
      { label: 'Wrong certificate', value: 'SSL certificate error' },
      { label: 'Not found', value: '404 Not Found' },
      { label: 'Fail', value: 'net::ERR_FAILED' },
    ]),
  ],
};

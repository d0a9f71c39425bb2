/*
 * Shows MvInput in its states, with limits and filters, over several lines, with a prefix and
 * suffix, and driven by code. Most samples are single fields that keep their own text or start
 * from a controller. The chat bar is the working example: a controller and a focus node are shared
 * between the field, the buttons and the emoji panel, and the panel's visibility follows the
 * focus.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { mvAccent, mvColor, mvRadius } from '@/uikit/foundation/theme/mv-theme';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvInput',
  sections: () => {
    const placeholder = pick('请输入昵称', 'Nickname');
    // A function and not a value, so that each filled field gets its own controller. With a shared
    // one, typing in one sample would change the others.
    const filled = () => new TextEditingController(pick('海边的晚风', 'Evening breeze'));
    const search = <MvSvg icon={MvSvgIcon.search} size={16} color={mvColor.textSecondary} />;
    // The digits-only case sets both a phone keyboard and a formatter, because a keyboard type
    // alone does not keep out letters that are pasted or typed on a hardware keyboard. The
    // formatter's pattern describes one character, not the whole number; the length of 11 is
    // limited separately.
    return [
      {
        title: 'state',
        cases: {
          empty: <MvInput placeholder={placeholder} />,
          filled: <MvInput placeholder={placeholder} controller={filled()} />,
          'in error': <MvInput placeholder={placeholder} controller={filled()} hasError />,
          'without a border': (
            <MvInput placeholder={placeholder} showBorder={false} fillColor={mvColor.fill} />
          ),
          'read-only': <MvInput placeholder={placeholder} controller={filled()} readOnly />,
          'the look of a page': (
            <MvInput
              placeholder={placeholder}
              textStyle={{ fontWeight: 600 }}
              placeholderStyle={{ color: mvColor.textDisabled }}
              borderColor="#EEEEEE80"
              focusedBorderColor={mvAccent}
              cursorColor={mvAccent}
            />
          ),
          'a password': <MvInput placeholder={pick('请输入密码', 'Password')} obscureText />,
        },
      },
      {
        title: 'limits and filters',
        cases: {
          'at most 5': <MvInput placeholder={placeholder} maxLength={5} />,
          'at most 5, uncounted': <MvInput placeholder={placeholder} maxLength={5} counterText="" />,
          'its own count': (
            <MvInput placeholder={placeholder} counterText={pick('选填', 'optional')} controller={filled()} />
          ),
          'digits only': (
            <MvInput
              placeholder={pick('请输入手机号', 'Phone number')}
              keyboardType="tel"
              inputFormatters={[allowCharacters(/[0-9]/)]}
              maxLength={11}
              counterText=""
            />
          ),
        },
      },
      {
        title: 'lines',
        cases: {
          '2 to 4': (
            <MvInput
              placeholder={pick('说点什么...', 'Say something...')}
              minLines={2}
              maxLines={4}
              maxLength={100}
            />
          ),
          'always 3': <MvInput placeholder={placeholder} maxLines={3} />,
          'the placeholder below': (
            <MvInput placeholder={placeholder} maxLines={3} textAlignVertical="bottom" />
          ),
          'a placeholder too long': (
            <MvInput
              placeholder={pick(
                '粘贴收货信息到此处，将自动识别姓名、电话和地址',
                'Paste shipping info here; name, phone and address will be detected',
              )}
            />
          ),
        },
      },
      {
        title: 'prefix and suffix',
        cases: {
          'at least 48 × 48': <MvInput placeholder={placeholder} prefix={search} suffix={search} />,
          'a search bar': (
            <MvInput
              placeholder={pick('找好物 · 看直播', 'Find hot goods · Watch live')}
              prefix={search}
              prefixConstraints={{ minWidth: 24, minHeight: 20 }}
              textInputAction="search"
              showBorder={false}
              fillColor={mvColor.fill}
              borderRadius={mvRadius.pill}
              contentPadding="8px 12px"
            />
          ),
        },
      },
      { title: 'written into by code', cases: { 'a chat bar with emojis': <ChatBar /> } },
    ];
  },
};

/** The panel takes the keyboard's place until the field loses the focus. Every emoji lands at the caret. */
function ChatBar() {
  // Held in state through a lazy initializer so that one controller lasts as long as the chat bar.
  // A new one per render would drop the text typed so far.
  const [controller] = useState(() => new TextEditingController());
  const [focusNode] = useState(() => new FocusNode());
  const [isPanelOpen, openPanel] = useState(false);
  // Runs on each notice from the focus node and closes the panel only when the focus is gone. What
  // listen returns becomes the effect's cleanup, so it has to be a function that unsubscribes, or
  // nothing.
  useEffect(() => focusNode.listen(() => focusNode.hasFocus || openPanel(false)), [focusNode]);
  // The text lives in the controller and not in React state, so this hook brings it into the
  // render. Send is disabled through it.
  const isEmpty = useTextEditing(controller, ({ text }) => text === '');
  // Taps on the emojis and buttons fall outside the field, so unfocusOnTapOutside must stay false:
  // losing the focus would close the panel before an emoji could be picked. The family emoji is
  // one visible character but 8 UTF-16 units, a hard case for the caret and for the limit of 20.
  return (
    <div style={{ display: 'grid', gap: 8, gridTemplateColumns: '1fr auto auto', alignItems: 'center' }}>
      <MvInput
        controller={controller}
        focusNode={focusNode}
        placeholder={pick('发消息...', 'Send a message...')}
        minLines={1}
        maxLines={4}
        maxLength={20}
        showBorder={false}
        fillColor={mvColor.fill}
        unfocusOnTapOutside={false}
        suppressKeyboard={isPanelOpen}
      />
      <MvButton
        size="small"
        variant="gray"
        label={isPanelOpen ? pick('键盘', 'Keys') : pick('表情', 'Emoji')}
        onPressed={() => {
          // Reads the value of the current render, so the label, the panel and suppressKeyboard
          // all switch together in the next one.
          openPanel(!isPanelOpen);
          // Needed in both directions. While the panel is open the field must hold the focus,
          // since its loss is what closes the panel; on the way back, the focus is what lets the
          // keyboard return.
          focusNode.requestFocus();
        }}
      />
      <MvButton
        size="small"
        label={pick('发送', 'Send')}
        disabled={isEmpty}
        onPressed={() => {
          // Clears through the controller, the same path the emojis use to write. The panel's
          // state is left alone, so sending does not itself close it.
          controller.text = '';
        }}
      />
      {isPanelOpen && (
        <div style={{ gridColumn: '1 / -1', fontSize: 24 }}>
          {['😀', '👍', '👨‍👩‍👧', '🎉'].map((emoji) => (
            <span key={emoji} {...tapTarget({ onTap: () => controller.insert(emoji) })}>
              {emoji}
            </span>
          ))}
        </div>
      )}
    </div>
  );
}

/*
 * Fetches the rules for changing a nickname and shows them in a dialog with a single button. A
 * loading sign covers the wait, and built-in rules take over when the configured ones are missing
 * or can't be read, so the user gets an explanation either way.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { sysRepositoryProvider } from '@/shared/sys/sys-repository-impl';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvLoading } from '@/uikit/feedback/loading/mv-loading';
import { nicknameChangeRulePlainText } from '../../domain/nickname-change-rule-plain-text';

/** What a change of the nickname costs and what it must not be, as the service's operators say it. */
export async function showNicknameRules(screen: ScreenContext): Promise<void> {
  const loading = MvLoading.show(screen);
  const rules = await readRules(screen);
  // readRules turns a failed request into the usual rules, so this line is reached then too and
  // the loading sign doesn't stay. It goes before the check below, which may end the function.
  loading.hide();
  if (!screen.isShown) return;
  await MvDialog.show(screen, pick('昵称修改规则说明', 'Nickname Change Rules'), {
    variant: 'hint',
    message: rules,
    messageTextAlign: 'start',
    confirmText: pick('我知道了', 'Got it'),
  });
}

async function readRules({ container }: ScreenContext): Promise<string> {
  try {
    const { content } = await container
      .read(sysRepositoryProvider)
      .getSysConfig('NICKNAME_CHANGE_RULE_CONFIG');
    // With || an empty text also leads to the usual rules, so the dialog isn't blank.
    return nicknameChangeRulePlainText(content) || usualRules();
  } catch (error) {
    Log.e('Failed to load nickname change rule config', error);
    return usualRules();
  }
}

/**
 * A function and not a constant, so that pick chooses the language when the rules are needed and
 * not when the module loads.
 */
const usualRules = () =>
  pick(
    `1.基础修改规则：
·账号前3次修改昵称完全免费。
·免费额度用尽后，每次修改将消耗500钻石。

2.温馨提示：
·不符合法律法规或墨凡管理规定的昵称将被人工重置。
·昵称重置后所涉及的钻石不予退还，且仍会占用昵称修改次数，请审慎修改。`,
    `1. Basic rules:
· The first 3 nickname changes are free.
· After free quota is used up, each change costs 500 diamonds.

2. Notes:
· Nicknames that violate laws or Morvane rules will be reset manually.
· Diamonds spent are non-refundable after a reset, and the change still counts toward your quota. Please edit carefully.`,
  );

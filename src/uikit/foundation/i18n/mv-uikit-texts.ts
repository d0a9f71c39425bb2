/*
 * Gives the controls their words in the language that holds when they are read. Most members pass
 * a key and two built-in texts to `text`, which asks the app's resolver first; the picker's
 * weekdays, months and years come from `Intl` through `date` and pass by the resolver. Nothing is
 * kept between readings, so a text stored by a caller doesn't follow a later change of language.
 */
import { isChinese, pick } from '@/core/l10n/pick';
import { mvUIKitConfig } from '../config/mv-uikit-config';

export type MvUIKitTextKey =
  | 'close'
  | 'confirm'
  | 'cancel'
  | 'prompt'
  | 'copied'
  | 'increase'
  | 'decrease'
  | 'noMore'
  | 'loading'
  | 'pointsSuffix'
  | 'empty'
  | 'retry'
  | 'datePickerTitle';

/** The texts that the design system's own controls show, unless the app puts others in their place. */
export const MvUikitTexts = {
  get close() {
    return text('close', '关闭', 'Close');
  },
  get confirm() {
    return text('confirm', '确认', 'Confirm');
  },
  get cancel() {
    return text('cancel', '取消', 'Cancel');
  },
  get prompt() {
    return text('prompt', '提示', 'Notice');
  },
  get copied() {
    return text('copied', '已复制', 'Copied');
  },
  get increase() {
    return text('increase', '增加', 'Increase');
  },
  get decrease() {
    return text('decrease', '减少', 'Decrease');
  },
  get noMore() {
    return text('noMore', '没有更多了', 'No more');
  },
  get loading() {
    return text('loading', '加载中...', 'Loading...');
  },
  /** Stands right after the number. */
  get pointsSuffix() {
    // The English text brings its own space, giving `10 points` beside `10积分`; a text from the app
    // must do the same.
    return text('pointsSuffix', '积分', ' points');
  },
  get empty() {
    return text('empty', '暂无内容', 'No content yet');
  },
  get retry() {
    return text('retry', '重试', 'Retry');
  },

  // The date picker speaks as the platform's own dialogs do.
  get datePickerTitle() {
    return text('datePickerTitle', '选择日期', 'Select date');
  },
  get datePickerConfirm() {
    // Shares its key with `confirm`, so an app's text for that key replaces both; only the
    // built-in words differ.
    return text('confirm', '确定', 'OK');
  },
  get datePickerCancel() {
    return text('cancel', '取消', 'Cancel');
  },
  /** One letter for each day, from Sunday on. */
  get datePickerWeekdayLabels() {
    // 7 January 2024 was a Sunday, so the days 0 to 6 give the 7th to the 13th.
    const aSunday = 7;
    return Array.from({ length: 7 }, (_, day) => date({ weekday: 'narrow' }, 2024, 0, aSunday + day));
  },
  formatDatePickerMonthYear: (shown: Date) =>
    date({ year: 'numeric', month: 'long' }, shown.getFullYear(), shown.getMonth()),
  formatDatePickerYear: (year: number) => date({ year: 'numeric' }, year),
};

function text(key: MvUIKitTextKey, zh: string, en: string): string {
  // Only null or undefined falls back to the built-in text; an empty string from the app stands.
  return mvUIKitConfig().textResolver(key) ?? pick(zh, en);
}

function date(parts: Intl.DateTimeFormatOptions, year: number, month = 0, day = 1): string {
  return new Intl.DateTimeFormat(isChinese() ? 'zh' : 'en', parts).format(new Date(year, month, day));
}

/** One emoji. It travels in a text as the characters that it is. */
export interface ChatEmojiItem {
  readonly id: string;
  readonly text: string;
  /** Read out in its place. */
  readonly label: string;
}

const CATEGORIES = [
  '😀 😃 😄 😁 😆 😅 🤣 😂 🙂 🙃 😉 😊 😇 🥰 😍 🤩 😘 😗 😚 😙 😋 😛 😜 🤪 😝 🤑 🤗 🤭 🤫 🤔',
  '🤐 🤨 😐 😑 😶 😏 😒 🙄 😬 🤥 😌 😔 😪 🤤 😴 😷 🤒 🤕 🤢 🤮 🤧 🥵 🥶 🥴 😵 🤯 🤠 🥳 😎 🤓',
  '🧐 😕 😟 🙁 ☹️ 😮 😯 😲 😳 🥺 😦 😧 😨 😰 😥 😢 😭 😱 😖 😣 😞 😓 😩 😫 🥱 😤 😡 😠 🤬 😈 👿 💀 ☠️ 💩 🤡 👹 👺 👻 👽 👾 🤖 😺 😸 😹 😻 😼 😽 🙀 😿 😾',
  '👍 👎 👏 🙏 🤝 💪 ✌️ 🤞 🤟 🤘',
].map((emojis) => emojis.split(' ').map((text): ChatEmojiItem => ({ id: text, text, label: text })));

const items = new Map(CATEGORIES.flat().map((item) => [item.id, item]));

export const ChatEmojiCatalog = {
  /** All of them, in the order in which they are offered. */
  items: [...items.values()],

  /** Ids that the catalogue doesn't know are left out. */
  resolveItems: (ids: readonly string[]): ChatEmojiItem[] =>
    ids.flatMap((id) => {
      const item = items.get(id);
      return item ? [item] : [];
    }),

  /** For somebody who hasn't used any yet. */
  get fallbackRecentItems(): ChatEmojiItem[] {
    return ChatEmojiCatalog.resolveItems(['😂', '🥺', '🥰', '😍', '😭', '😡', '👍', '🙏']);
  },
};

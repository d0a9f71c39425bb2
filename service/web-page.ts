/** A page for the web view. What it says stands in `body`. */
export const webPage = (title: string, body: string): string => `<!doctype html>
<html lang="zh">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>
  body { margin: 0; padding: 0 16px 40px; color: #333; background: #fff7fb; font: 15px/1.7 -apple-system, Roboto, 'PingFang SC', 'Noto Sans CJK SC', sans-serif }
  h1 { margin: 28px 0 8px; font-size: 24px }
  ul { display: grid; grid-template-columns: 1fr 1fr; gap: 12px; padding: 0; list-style: none }
  ul li { padding-bottom: 8px; background: #fff; border-radius: 12px; overflow: hidden; text-align: center }
  ol { margin: 20px 0; padding: 8px 16px 8px 40px; background: #fff; border-radius: 12px }
  ol li { padding: 8px 0 }
  ol li::marker { color: #ff0c71; font-weight: 700 }
  img { display: block; width: 100%; margin-bottom: 8px; aspect-ratio: 1; object-fit: cover }
  svg { display: block; margin: 24px auto -12px }
  a { color: #ff0c71 }
</style>
${body}`;

/** A photo of any size, as a phone would take it: hills in the mist, with a ruler to see how sharp it is drawn. */
export async function paintPanorama(width: number, height: number): Promise<string> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser draws no pictures');
  const sky = context.createLinearGradient(0, 0, width, height);
  // Four colours land at 0, 1/3, 2/3 and 1. The divisor is one less than their number, since
  // addColorStop throws for an offset above 1.
  for (const [at, colour] of ['#2b3a67', '#e98a7a', '#ffd6a5', '#8ecae6'].entries())
    sky.addColorStop(at / 3, colour);
  context.fillStyle = sky;
  context.fillRect(0, 0, width, height);

  for (let ridge = 0; ridge < 7; ridge++) {
    // Runs from hue 230 at 62% lightness for the first ridge to hue 158 at 14% for the seventh,
    // each painted over those before it.
    context.fillStyle = `hsl(${230 - ridge * 12} 35% ${62 - ridge * 8}% / 0.8)`;
    context.beginPath();
    context.moveTo(0, height);
    const foot = height * (0.35 + ridge * 0.09);
    for (let x = 0; x <= width; x += 8) {
      const wave = Math.sin(x / 170 + ridge * 2) * 60 + Math.sin(x / 43 + ridge) * 18;
      context.lineTo(x, foot + wave);
    }
    // Closes the hill along the bottom edge, also when the width is no multiple of 8 and the last
    // wave point falls short of it.
    context.lineTo(width, height);
    context.fill();
  }

  const isWide = width > height;
  context.fillStyle = '#fff';
  context.font = '24px sans-serif';
  for (let at = 0; at < Math.max(width, height); at += 20) {
    // At 0, 100, 200 and so on the tick is 28 pixels long and gets a number; those between are 12.
    const length = at % 100 ? 12 : 28;
    context.fillRect(
      ...((isWide ? [at, 0, 2, length] : [0, at, length, 2]) as [number, number, number, number]),
    );
    if (at % 100 === 0) context.fillText(String(at), isWide ? at + 6 : 34, isWide ? 48 : at + 8);
  }
  // The caller owns the address: the blob stays in memory until it is revoked or the document
  // goes.
  return URL.createObjectURL(await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 }));
}

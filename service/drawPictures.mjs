// Draws the PNG files of covers/ and of assets/ from the SVG files. Run it after changing a drawing:
//   node service/drawPictures.mjs [path of Chromium]
import { readFileSync, readdirSync, writeFileSync } from 'node:fs';
import { crc32, deflateSync } from 'node:zlib';
import { chromium } from 'playwright-core';

const SIZE = 480;
const MAX_COLOURS = 160; // enough for smooth gradients, but still small files
const covers = new URL('covers/', import.meta.url);
const assets = new URL('../assets/', import.meta.url);
const readSvg = (name, folder) => readFileSync(new URL(`${name}.svg`, folder), 'utf8');

const browser = await chromium.launch({ executablePath: process.argv[2] ?? process.env.BROWSER_PATH });
const page = await browser.newPage();

for (const file of readdirSync(covers).filter(file => file.endsWith('.svg'))) {
  const name = file.slice(0, -4);
  writeFileSync(new URL(`${name}.png`, covers), palettePng(await readPixels(readSvg(name, covers))));
}

for (const [picture, drawing] of [
  ['liked-songs', 'liked'],
  ['banned-songs', 'banned'],
  ['calendar', 'schedule'],
  ['user-default', 'profile'],
  ['default-playlist', 'none'],
]) {
  writeFileSync(new URL(`images/${picture}.png`, assets), readFileSync(new URL(`${drawing}.png`, covers)));
}

const mark = readSvg('icons/mark', assets).replace(/^<svg[^>]*>|<\/svg>\s*$/g, '');
const svg = (size, content) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 28 28" width="${size}" height="${size}">${content}</svg>`;
const drawTile = (corner, scale) =>
  `<rect width="28" height="28" rx="${corner}" fill="#121212"/><g transform="translate(14 14) scale(${scale}) translate(-13.4 -14.5)">${mark}</g>`;
const tile = drawTile(6.2, 0.8);
// One colour that shows on light and dark task bars. macOS uses only the transparency of this picture.
const trayIcon = `<g transform="translate(14 14) scale(1.2) translate(-13.3 -14.6)">${mark.replace(/#fff/g, '#ff6259')}</g>`;
for (const size of [72, 96, 128, 144, 152, 192, 512, 1024]) {
  await writeIcon(`icons/icon-${size}x${size}.png`, size, tile);
  // Systems crop maskable icons to their own shape.
  await writeIcon(`icons/maskable-icon-${size}x${size}.png`, size, drawTile(0, 0.64));
}
await writeIcon('icons/tray.png', 22, trayIcon);
await writeIcon('icons/tray@2x.png', 44, trayIcon);
for (const size of [16, 32]) await writeIcon(`favicon${size}.png`, size, tile);
writeFileSync(new URL('favicon.ico', assets), icoFile(readFileSync(new URL('favicon32.png', assets)), 32));

// The preview image for links on other sites.
const logo = readFileSync(new URL('../web/kit/pictures/fullLogo.svg', import.meta.url), 'utf8');
await page.setViewportSize({ width: 1200, height: 630 });
await page.setContent(
  `<style>body{margin:0;height:100vh;display:grid;place-items:center;background:#121212}svg{width:640px}</style>${logo}`,
);
writeFileSync(new URL('og-image.png', assets), await page.screenshot());
await browser.close();

/** An .ico file with a single image. */
function icoFile(png, size) {
  const header = Buffer.alloc(22);
  header.writeUInt16LE(1, 2);
  header.writeUInt16LE(1, 4);
  header.set([size, size], 6);
  header.writeUInt16LE(1, 10);
  header.writeUInt16LE(32, 12);
  header.writeUInt32LE(png.length, 14);
  header.writeUInt32LE(header.length, 18);
  return Buffer.concat([header, png]);
}

async function writeIcon(path, size, content) {
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${svg(size, content)}`);
  writeFileSync(new URL(path, assets), await page.screenshot({ omitBackground: true }));
}

/** Returns a number 0xrrggbb for each pixel. */
async function readPixels(drawing) {
  const pixels = await page.evaluate(
    async ([source, size]) => {
      const image = new Image();
      image.src = `data:image/svg+xml,${encodeURIComponent(source)}`;
      await image.decode();
      const context = new OffscreenCanvas(size, size).getContext('2d');
      context.drawImage(image, 0, 0, size, size);
      const { data } = context.getImageData(0, 0, size, size);
      return Array.from(
        { length: size * size },
        (_, at) => (data[at * 4] << 16) | (data[at * 4 + 1] << 8) | data[at * 4 + 2],
      );
    },
    [drawing, SIZE],
  );
  return pixels;
}

/**
 * Creates a PNG whose palette starts with the most frequent colour. The service tints covers by changing the palette.
 */
function palettePng(pixels) {
  const counts = new Map();
  for (const colour of pixels) counts.set(colour, (counts.get(colour) ?? 0) + 1);
  const byCount = [...counts.keys()].sort((a, b) => counts.get(b) - counts.get(a));
  let palette = byCount;
  for (let gap = 1; palette.length > MAX_COLOURS; gap++) {
    palette = [];
    for (const colour of byCount)
      if (palette.every(chosen => distance(chosen, colour) > gap * gap)) palette.push(colour);
  }
  const nearest = new Map(
    byCount.map(colour => [
      colour,
      palette.reduce(
        (best, chosen, at) => (distance(chosen, colour) < distance(palette[best], colour) ? at : best),
        0,
      ),
    ]),
  );

  const rows = Buffer.alloc(SIZE * (SIZE + 1));
  pixels.forEach((colour, at) => (rows[at + Math.floor(at / SIZE) + 1] = nearest.get(colour)));
  const header = Buffer.from([0, 0, SIZE >> 8, SIZE & 255, 0, 0, SIZE >> 8, SIZE & 255, 8, 3, 0, 0, 0]);
  return Buffer.concat([
    Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(palette.flatMap(colour => [colour >> 16, (colour >> 8) & 255, colour & 255]))),
    chunk('IDAT', deflateSync(rows, { level: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function distance(a, b) {
  return (
    ((a >> 16) - (b >> 16)) ** 2 + (((a >> 8) & 255) - ((b >> 8) & 255)) ** 2 + ((a & 255) - (b & 255)) ** 2
  );
}

function chunk(type, data) {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const out = Buffer.alloc(body.length + 8);
  out.writeUInt32BE(data.length, 0);
  body.copy(out, 4);
  out.writeUInt32BE(crc32(body), body.length + 4);
  return out;
}

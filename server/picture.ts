/*
 * Draws a plate of food as a PNG without an image library. The shapes are ellipses in painting
 * order; each pixel takes the color of the last one that covers it, and the rows are compressed
 * and wrapped in PNG chunks. The result is kept, so the drawing is done once.
 */
import { crc32, deflateSync } from 'node:zlib';

type Color = [red: number, green: number, blue: number];
interface Shape {
  x: number;
  y: number;
  width: number;
  height: number;
  color: Color;
}

const WIDTH = 480;
const HEIGHT = 320;

/**
 * `x` and `y` are the center, `width` and `height` the radii, so a disc is twice as wide as its
 * `width`.
 */
const disc = (x: number, y: number, width: number, height: number, color: Color): Shape => ({
  x,
  y,
  width,
  height,
  color,
});

/** Each covers those before it. */
const fishAndChips: Shape[] = [
  disc(240, 165, 205, 140, [214, 214, 208]),
  disc(240, 160, 205, 140, [250, 249, 245]),
  disc(240, 160, 150, 100, [238, 237, 230]),
  ...[0, 1, 2, 3, 4, 5].map((chip) => disc(175 + chip * 22, 118, 10, 42, [236, 190, 82])),
  disc(235, 175, 118, 38, [188, 118, 40]),
  disc(228, 168, 104, 28, [212, 146, 58]),
  ...[0, 1, 2, 3, 4].map((pea) => disc(290 + pea * 13, 215 - (pea % 2) * 9, 8, 8, [96, 150, 62])),
];

let drawn: Blob | undefined;

/** A photo of a plate, as good as the local server can draw one. */
export function platePicture(): Blob {
  return (drawn ??= draw());
}

function draw(): Blob {
  const line = 1 + 3 * WIDTH; // its first byte says that no filter is used
  // Zero-filled, so each row's filter byte is already 0. A row has 1441 bytes: the pixel at x 2, y
  // 1 starts at 1441 + 1 + 6 = 1448.
  const pixels = Buffer.alloc(line * HEIGHT);
  for (let y = 0; y < HEIGHT; y++) {
    for (let x = 0; x < WIDTH; x++) pixels.set(colorAt(x, y), y * line + 1 + 3 * x);
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(WIDTH, 0);
  header.writeUInt32BE(HEIGHT, 4);
  header.set([8, 2], 8); // eight bits each of red, green and blue
  const png = Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
  return new Blob([png], { type: 'image/png' });
}

function colorAt(x: number, y: number): Color {
  // Searches from the end, since later shapes lie on top; where none matches, the background
  // shows.
  const shape = fishAndChips.findLast(
    (its) => ((x - its.x) / its.width) ** 2 + ((y - its.y) / its.height) ** 2 <= 1,
  );
  return shape?.color ?? [58, 92, 104];
}

function chunk(type: string, data: Buffer): Buffer {
  // The checksum covers type and data but not the length, so these two are joined first.
  const content = Buffer.concat([Buffer.from(type, 'latin1'), data]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(data.length, 0);
  frame.writeUInt32BE(crc32(content), 4);
  return Buffer.concat([frame.subarray(0, 4), content, frame.subarray(4)]);
}

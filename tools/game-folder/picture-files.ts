/** Reads pictures without a browser: sizes from the files' headers, and the pixels of PNG files; and writes grey ones. */

import { deflateSync, inflateSync } from "node:zlib";

export interface Size {
  width: number;
  height: number;
}

/** The size that a PNG, JPEG or WebP file tells in its header. */
export function pictureSize(file: Buffer): Size {
  if (file.toString("latin1", 1, 4) === "PNG")
    return { width: file.readUInt32BE(16), height: file.readUInt32BE(20) };
  if (file.toString("latin1", 8, 12) === "WEBP") return webpSize(file);
  if (file.readUInt16BE(0) === 0xffd8) return jpegSize(file);
  throw new Error("no picture");
}

/** Lossy files, lossless ones, and extended ones with transparency each keep it in their own way. */
function webpSize(file: Buffer): Size {
  const kind = file.toString("latin1", 12, 16);
  if (kind === "VP8X") return { width: file.readUIntLE(24, 3) + 1, height: file.readUIntLE(27, 3) + 1 };
  if (kind === "VP8L") {
    const bits = file.readUInt32LE(21);
    return { width: (bits & 0x3fff) + 1, height: ((bits >>> 14) & 0x3fff) + 1 };
  }
  return { width: file.readUInt16LE(26) & 0x3fff, height: file.readUInt16LE(28) & 0x3fff };
}

/** Walks the segments up to the frame header. */
function jpegSize(file: Buffer): Size {
  for (let at = 2; at < file.length; at += 2 + file.readUInt16BE(at + 2)) {
    const marker = file[at + 1];
    const isFrameHeader = marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
    if (isFrameHeader) return { width: file.readUInt16BE(at + 7), height: file.readUInt16BE(at + 5) };
  }
  throw new Error("a JPEG without a frame");
}

/** Samples a pixel for each colour type: grey, -, RGB, palette index, grey and alpha, -, RGBA. */
const CHANNELS = [1, 0, 3, 1, 2, 0, 4];

export interface Pixels extends Size {
  channels: number;
  /** Row by row; of a picture with a palette, the indices. */
  samples: Uint8Array;
}

/** Unpacks a PNG with 8 bits a sample. */
export function pngPixels(file: Buffer): Pixels {
  const { width, height } = pictureSize(file);
  const channels = CHANNELS[file[25]];
  if (file[24] !== 8 || !channels) throw new Error("a PNG of another kind");
  const parts: Buffer[] = [];
  for (let at = 8; at < file.length; at += 12 + file.readUInt32BE(at))
    if (file.toString("latin1", at + 4, at + 8) === "IDAT")
      parts.push(file.subarray(at + 8, at + 8 + file.readUInt32BE(at)));
  const packed = inflateSync(Buffer.concat(parts));
  const samples = new Uint8Array(width * height * channels);
  for (let y = 0; y < height; y++) unfilterRow(packed, samples, y, width * channels, channels);
  return { width, height, channels, samples };
}

/** Every row is stored as the difference from its neighbours, in the way that its first byte names. */
function unfilterRow(packed: Buffer, samples: Uint8Array, y: number, length: number, step: number): void {
  const from = y * (length + 1);
  const to = y * length;
  const filter = packed[from];
  for (let i = 0; i < length; i++) {
    const left = i >= step ? samples[to + i - step] : 0;
    const up = y > 0 ? samples[to + i - length] : 0;
    let guess = 0;
    if (filter === 1) guess = left;
    else if (filter === 2) guess = up;
    else if (filter === 3) guess = (left + up) >> 1;
    else if (filter === 4) guess = paeth(left, up, i >= step && y > 0 ? samples[to + i - length - step] : 0);
    samples[to + i] = packed[from + 1 + i] + guess;
  }
}

/** Of the three neighbours the one nearest to left + up - corner. */
function paeth(left: number, up: number, corner: number): number {
  const toLeft = Math.abs(up - corner);
  const toUp = Math.abs(left - corner);
  const toCorner = Math.abs(left + up - 2 * corner);
  if (toLeft <= toUp && toLeft <= toCorner) return left;
  return toUp <= toCorner ? up : corner;
}

/** The checksum that ends every part of a PNG. */
function checksum(bytes: Uint8Array): number {
  let sum = -1;
  for (const byte of bytes) {
    sum ^= byte;
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 ? 0xedb88320 : 0);
  }
  return ~sum >>> 0;
}

function pngPart(name: string, content: Uint8Array): Buffer {
  const part = Buffer.alloc(content.length + 12);
  part.writeUInt32BE(content.length);
  part.write(name, 4);
  part.set(content, 8);
  part.writeUInt32BE(checksum(part.subarray(4, -4)), content.length + 8);
  return part;
}

/** A PNG with one byte a pixel, row by row from the top. */
export function greyPng(width: number, height: number, pixels: Uint8Array): Buffer {
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width);
  head.writeUInt32BE(height, 4);
  head[8] = 8;
  const rows = new Uint8Array((width + 1) * height);
  for (let y = 0; y < height; y++) rows.set(pixels.subarray(y * width, (y + 1) * width), y * (width + 1) + 1);
  const parts = [
    pngPart("IHDR", head),
    pngPart("IDAT", deflateSync(rows)),
    pngPart("IEND", new Uint8Array()),
  ];
  return Buffer.concat([Buffer.from("\x89PNG\r\n\x1a\n", "latin1"), ...parts]);
}

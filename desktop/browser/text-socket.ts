/** The server's end of a WebSocket that carries texts: all that the browser's developer tools need. */

import { createHash } from "node:crypto";
import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";

const ACCEPT_KEY = "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
const CONTINUATION = 0;
const TEXT = 1;
const CLOSE = 8;
const PING = 9;
const PONG = 10;
const FINAL = 0x80;

export interface TextSocket {
  send(text: string): void;
  onText(handle: (text: string) => void): void;
  onClose(handle: () => void): void;
}

function frame(kind: number, body: Buffer): Buffer {
  const head =
    body.length < 126 ? Buffer.alloc(2) : body.length < 65_536 ? Buffer.alloc(4) : Buffer.alloc(10);
  head[0] = FINAL | kind;
  head[1] = head.length === 2 ? body.length : head.length === 4 ? 126 : 127;
  if (head.length === 4) head.writeUInt16BE(body.length, 2);
  if (head.length === 10) head.writeBigUInt64BE(BigInt(body.length), 2);
  return Buffer.concat([head, body]);
}

/** Takes one whole frame off the front of what has arrived; null while it is not all there. */
function takeFrame(data: Buffer): { kind: number; isFinal: boolean; body: Buffer; rest: Buffer } | null {
  if (data.length < 2) return null;
  const short = data[1] & 0x7f;
  const maskAt = short === 126 ? 4 : short === 127 ? 10 : 2;
  const bodyAt = maskAt + 4; // A browser always masks what it sends.
  if (data.length < bodyAt) return null;
  const length =
    short === 126 ? data.readUInt16BE(2) : short === 127 ? Number(data.readBigUInt64BE(2)) : short;
  if (data.length < bodyAt + length) return null;
  const body = Buffer.from(data.subarray(bodyAt, bodyAt + length));
  for (let i = 0; i < length; i++) body[i] ^= data[maskAt + (i & 3)];
  return {
    kind: data[0] & 0x0f,
    isFinal: (data[0] & FINAL) !== 0,
    body,
    rest: data.subarray(bodyAt + length),
  };
}

/** Answers a request to upgrade. */
export function acceptTextSocket(request: IncomingMessage, socket: Duplex): TextSocket {
  const key = request.headers["sec-websocket-key"] ?? "";
  const accept = createHash("sha1")
    .update(key + ACCEPT_KEY)
    .digest("base64");
  socket.write(
    `HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: ${accept}\r\n\r\n`,
  );

  let handleText: (text: string) => void = () => {};
  let arrived: Buffer = Buffer.alloc(0);
  let parts: Buffer[] = [];
  socket.on("data", (data: Buffer) => {
    arrived = Buffer.concat([arrived, data]);
    for (let next = takeFrame(arrived); next; next = takeFrame(arrived)) {
      arrived = next.rest;
      if (next.kind === CLOSE) socket.end(frame(CLOSE, next.body));
      else if (next.kind === PING) socket.write(frame(PONG, next.body));
      else if (next.kind === TEXT || next.kind === CONTINUATION) {
        parts.push(next.body);
        if (!next.isFinal) continue;
        const text = Buffer.concat(parts).toString("utf8");
        parts = [];
        handleText(text);
      }
    }
  });
  socket.on("error", () => socket.destroy());
  return {
    send: (text) => void socket.write(frame(TEXT, Buffer.from(text))),
    onText(handle) {
      handleText = handle;
    },
    onClose: (handle) => void socket.once("close", handle),
  };
}

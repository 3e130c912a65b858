/**
 * The game's private address. The browser reaches this server as its proxy, so the game always lives at the same
 * origin, whatever the port, and nothing else on the net can be reached. Only the shell's own window knows the
 * secret that opens it.
 */

import { randomBytes } from "node:crypto";
import { createServer, type IncomingMessage } from "node:http";
import { type AddressInfo, connect, type Socket } from "node:net";
import { serveGameFile } from "./game-files.js";

export const GAME_HOST = "game.localhost";
export const GAME_ORIGIN = `http://${GAME_HOST}`;
/**
 * A black page that the window shows while the shell takes hold of it. A full screen has no way out, so it closes by
 * itself if the shell ends before that: the answer that it waits for then never comes.
 */
export const BOOT_ADDRESS = `${GAME_ORIGIN}/boot`;
const BOOT_PAGE = `<!doctype html><title>Vornhawk</title><link rel="icon" href="/favicon.ico">
<style>html{background:#000}</style>
<script>
  let isLeaving = false;
  addEventListener("pagehide", () => { isLeaving = true; });
  fetch("/boot/until-the-shell-ends").catch(() => isLeaving || close());
</script>`;

const SECRET_COOKIE = "shell";

export interface GameServer {
  port: number;
  /** The cookie without which the game folder stays closed. */
  secret: { name: string; value: string };
  /** Resolves once a browser has asked for its first page. */
  asked: Promise<void>;
  /** How many black pages have come up so far and close with the shell. */
  bootPages(): number;
  /** Lets the browser reach one port of this machine, for its developer tools. */
  allowPort(port: number): void;
  close(): void;
}

/**
 * What a request is for. A browser asks its proxy with the whole address; where a company's rules name another proxy
 * it comes here directly, and its Host header says the same.
 */
function addressOf({ url = "", headers }: IncomingMessage): URL | null {
  const whole = url.startsWith("/") ? `http://${headers.host}${url}` : url;
  return URL.canParse(whole) ? new URL(whole) : null;
}

export async function startGameServer(gameFolder: string): Promise<GameServer> {
  const secret = randomBytes(24).toString("hex");
  const sockets = new Set<Socket>();
  let openPort: number | null = null;
  let bootPages = 0;

  let tellAsked = (): void => {};
  const asked = new Promise<void>((resolve) => {
    tellAsked = resolve;
  });

  const server = createServer((request, response) => {
    const address = addressOf(request);
    const refuse = (): void => void response.writeHead(403).end();
    if (address?.hostname !== GAME_HOST) return refuse();
    if (address.pathname === "/boot/until-the-shell-ends") {
      bootPages++;
      return;
    }
    if (address.pathname === "/boot") {
      tellAsked();
      response.writeHead(200, { "Content-Type": "text/html" }).end(BOOT_PAGE);
      return;
    }
    const isIcon = address.pathname === "/favicon.ico";
    const cookies = (request.headers.cookie ?? "").split(/;\s*/);
    if (!isIcon && !cookies.includes(`${SECRET_COOKIE}=${secret}`)) return refuse();
    void serveGameFile(gameFolder, isIcon ? "/desktop/icon.png" : address.pathname, request, response);
  });
  server.keepAliveTimeout = 60_000;
  server.on("connection", (socket) => {
    sockets.add(socket);
    socket.on("close", () => sockets.delete(socket));
  });
  server.on("connect", (request, socket: Socket) => {
    socket.on("error", () => socket.destroy());
    if (openPort === null || request.url !== `127.0.0.1:${openPort}`) {
      socket.end("HTTP/1.1 403 Forbidden\r\n\r\n");
      return;
    }
    const target = connect(openPort, "127.0.0.1", () => socket.write("HTTP/1.1 200 OK\r\n\r\n"));
    socket.pipe(target).pipe(socket);
    socket.on("close", () => target.destroy());
    target.on("error", () => socket.destroy());
  });

  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(0, "127.0.0.1", resolve);
  });
  return {
    port: (server.address() as AddressInfo).port,
    secret: { name: SECRET_COOKIE, value: secret },
    asked,
    bootPages: () => bootPages,
    allowPort(port) {
      openPort = port;
    },
    close() {
      server.close();
      for (const socket of sockets) socket.destroy();
    },
  };
}

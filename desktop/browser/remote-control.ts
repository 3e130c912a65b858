/** The wire to the browser: typed commands and events over a pair of pipes, one JSON message each, ended by a zero byte. */

import type { Readable, Writable } from "node:stream";
import type { ProtocolMapping } from "devtools-protocol/types/protocol-mapping.js";

type Commands = ProtocolMapping.Commands;
type Events = ProtocolMapping.Events;
type EventRecord<Name extends keyof Events> = Events[Name] extends [infer Fields] ? Fields : undefined;

/** One end of the wire: the browser itself, or one page in it. */
export interface Remote {
  send<Name extends keyof Commands>(
    command: Name,
    ...fields: Commands[Name]["paramsType"]
  ): Promise<Commands[Name]["returnType"]>;
  on<Name extends keyof Events>(event: Name, handler: (fields: EventRecord<Name>) => void): void;
}

export interface BrowserRemote extends Remote {
  /** The same wire, spoken to one page. */
  page(sessionId: string): Remote;
  /** Lets someone else speak to one page in messages of their own: takes theirs, hands them the answers. */
  relay(sessionId: string, answer: (text: string) => void): (text: string) => void;
}

interface Message {
  id?: number;
  method?: string;
  params?: unknown;
  result?: unknown;
  error?: { message: string };
  sessionId?: string;
}

interface Waiting {
  command: string;
  resolve(result: unknown): void;
  reject(error: Error): void;
}

export function connectRemote(toBrowser: Writable, fromBrowser: Readable): BrowserRemote {
  const waiting = new Map<number, Waiting>();
  const handlers = new Map<string, ((fields: unknown) => void)[]>();
  let lastId = 0;
  let closed = false;

  /** The session spoken for by someone else, and who gets its answers and those of the workers below it. */
  let relayed: { sessionId: string; answer(text: string): void } | null = null;
  const ownSessions = new Set<string | undefined>([undefined]);

  const receive = (text: string): void => {
    const message = JSON.parse(text) as Message;
    if (relayed && !ownSessions.has(message.sessionId)) {
      if (message.sessionId === relayed.sessionId) delete message.sessionId;
      relayed.answer(JSON.stringify(message));
      return;
    }
    if (message.id === undefined) {
      for (const handler of handlers.get(`${message.sessionId ?? ""} ${message.method}`) ?? [])
        handler(message.params);
      return;
    }
    const call = waiting.get(message.id);
    waiting.delete(message.id);
    if (message.error) call?.reject(new Error(`${call.command}: ${message.error.message}`));
    else call?.resolve(message.result);
  };

  const close = (): void => {
    closed = true;
    for (const call of waiting.values()) call.reject(new Error(`${call.command}: the browser has gone`));
    waiting.clear();
  };

  let chunks: Buffer[] = [];
  fromBrowser.on("data", (data: Buffer) => {
    let start = 0;
    for (let end = data.indexOf(0); end >= 0; end = data.indexOf(0, start)) {
      chunks.push(data.subarray(start, end));
      receive(Buffer.concat(chunks).toString("utf8"));
      chunks = [];
      start = end + 1;
    }
    if (start < data.length) chunks.push(data.subarray(start));
  });
  fromBrowser.on("close", close);
  fromBrowser.on("error", close);
  toBrowser.on("error", close);

  const remoteFor = (sessionId: string | undefined): Remote => ({
    send: (command, ...fields) =>
      new Promise((resolve, reject) => {
        if (closed) return reject(new Error(`${command}: the browser has gone`));
        const id = ++lastId;
        waiting.set(id, { command, resolve, reject });
        toBrowser.write(`${JSON.stringify({ id, method: command, params: fields[0], sessionId })}\0`);
      }),
    on: (event, handler) => {
      const key = `${sessionId ?? ""} ${event}`;
      handlers.set(key, [...(handlers.get(key) ?? []), handler as (fields: unknown) => void]);
    },
  });
  return {
    ...remoteFor(undefined),
    page(sessionId) {
      ownSessions.add(sessionId);
      return remoteFor(sessionId);
    },
    relay(sessionId, answer) {
      relayed = { sessionId, answer };
      return (text) => toBrowser.write(`${JSON.stringify({ sessionId, ...JSON.parse(text) })}\0`);
    },
  };
}

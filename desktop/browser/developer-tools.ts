/**
 * The browser's developer tools in a window of their own. They cannot open by themselves in a window without
 * browser parts, so the shell carries their messages to the page and back.
 */

import { randomBytes } from "node:crypto";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import type { GameServer } from "../page/game-server.js";
import type { Browser } from "./browser.js";
import { acceptTextSocket } from "./text-socket.js";

const TOOLS_PAGE = "devtools://devtools/bundled/devtools_app.html";

/** Makes the function that shows the tools, or hides them when they show. */
export function developerTools({ remote, targetId }: Browser, server: GameServer): () => Promise<void> {
  const secret = randomBytes(24).toString("hex");
  const relay = createServer((_request, response) => void response.writeHead(404).end());
  relay.on("upgrade", async (request, socket) => {
    if (request.url !== `/${secret}`) return socket.destroy();
    const tools = acceptTextSocket(request, socket);
    const early: string[] = [];
    tools.onText((text) => early.push(text));
    const { sessionId } = await remote.send("Target.attachToTarget", { targetId, flatten: true });
    const toPage = remote.relay(sessionId, tools.send);
    for (const text of early) toPage(text);
    tools.onText(toPage);
    tools.onClose(() => void remote.send("Target.detachFromTarget", { sessionId }).catch(() => undefined));
  });

  let toolsWindow: string | null = null;
  remote.on("Target.targetDestroyed", (target) => {
    if (target.targetId === toolsWindow) toolsWindow = null;
  });
  return async () => {
    if (toolsWindow) {
      await remote.send("Target.closeTarget", { targetId: toolsWindow });
      return;
    }
    if (!relay.listening) {
      await new Promise<void>((resolve) => relay.listen(0, "127.0.0.1", resolve));
      relay.unref();
      server.allowPort((relay.address() as AddressInfo).port);
    }
    const { port } = relay.address() as AddressInfo;
    const url = `${TOOLS_PAGE}?ws=127.0.0.1:${port}/${secret}`;
    toolsWindow = (await remote.send("Target.createTarget", { url, newWindow: true })).targetId;
  };
}

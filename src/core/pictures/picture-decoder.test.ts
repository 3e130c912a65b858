import assert from "node:assert/strict";
import { test } from "node:test";
import { decodePicture } from "./picture-decoder.js";

/** Answers its first order with an error, as the browser does for a worker that cannot start, and no other. */
class DeadWorker {
  onerror: ((event: { message: string }) => void) | null = null;
  private hasFailed = false;

  postMessage(): void {
    if (this.hasFailed) return;
    this.hasFailed = true;
    setTimeout(() => this.onerror?.({ message: "no worker" }));
  }

  terminate(): void {}
}

test("pictures whose worker cannot start fail, and nobody waits for them for ever", async () => {
  Object.assign(globalThis, { Worker: DeadWorker });
  Object.defineProperty(globalThis, "navigator", { value: { hardwareConcurrency: 2 } });
  const pictures = Array.from({ length: 5 }, () => decodePicture({ file: new Blob(), kept: 1, of: 1 }));
  const answers = await Promise.allSettled(pictures);
  assert.deepEqual(
    answers.map(({ status }) => status),
    Array(5).fill("rejected"),
  );
});

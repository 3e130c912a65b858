/** A few workers that decode the game's pictures, each one at a time. They end when the last picture is done. */

import type { PictureOrder } from "./picture-worker.js";

/** A decoded sheet takes up to 116 MB until it is on the graphics card. */
const MAX_WORKERS = 6;

interface Job {
  order: PictureOrder;
  resolve(bitmap: ImageBitmap): void;
  reject(error: Error): void;
}

const waiting: Job[] = [];
let workers = 0;

function startWorker(): void {
  workers++;
  const worker = new Worker(new URL("picture-worker.js", import.meta.url), { type: "module" });
  let job: Job | undefined;
  const next = (): void => {
    job = waiting.shift();
    if (job) {
      worker.postMessage(job.order);
      return;
    }
    worker.terminate();
    workers--;
  };
  worker.onmessage = ({ data }: MessageEvent<ImageBitmap | string>) => {
    if (typeof data === "string") job?.reject(new Error(data));
    else job?.resolve(data);
    next();
  };
  // It could not start: a further order would never be answered. Each failure answers one, so that this ends.
  worker.onerror = ({ message }) => {
    job?.reject(new Error(message));
    worker.terminate();
    workers--;
    if (waiting.length > 0) startWorker();
  };
  next();
}

export function decodePicture(order: PictureOrder): Promise<ImageBitmap> {
  return new Promise((resolve, reject) => {
    waiting.push({ order, resolve, reject });
    if (workers < Math.min(MAX_WORKERS, navigator.hardwareConcurrency)) startWorker();
  });
}

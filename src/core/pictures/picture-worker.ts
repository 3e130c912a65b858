/** Decodes pictures beside the game's own thread, which would stand still for seconds otherwise. */

export interface PictureOrder {
  file: Blob;
  /** At half its size each way. */
  isHalved: boolean;
}

async function decode({ file, isHalved }: PictureOrder): Promise<ImageBitmap> {
  const full = await createImageBitmap(file);
  if (!isHalved) return full;
  // An odd edge gets a clear pixel more, so that every frame keeps its place.
  const width = Math.ceil(full.width / 2);
  const height = Math.ceil(full.height / 2);
  const half = await createImageBitmap(full, 0, 0, 2 * width, 2 * height, {
    resizeWidth: width,
    resizeHeight: height,
    resizeQuality: "medium",
  });
  full.close();
  return half;
}

addEventListener("message", async ({ data }: MessageEvent<PictureOrder>) => {
  try {
    const bitmap = await decode(data);
    postMessage(bitmap, { transfer: [bitmap] });
  } catch (error) {
    postMessage(String(error));
  }
});

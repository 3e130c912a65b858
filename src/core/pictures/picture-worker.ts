/** Decodes pictures beside the game's own thread, which would stand still for seconds otherwise. */

export interface PictureOrder {
  file: Blob;
  /** Of so many pixels in a row so many are kept, each way. */
  kept: number;
  of: number;
}

async function decode({ file, kept, of }: PictureOrder): Promise<ImageBitmap> {
  const full = await createImageBitmap(file);
  if (kept === of) return full;
  // An edge that doesn't come out even gets clear pixels more, so that every frame keeps its place.
  const columns = Math.ceil(full.width / of);
  const rows = Math.ceil(full.height / of);
  const smaller = await createImageBitmap(full, 0, 0, of * columns, of * rows, {
    resizeWidth: kept * columns,
    resizeHeight: kept * rows,
    resizeQuality: "medium",
  });
  full.close();
  return smaller;
}

addEventListener("message", async ({ data }: MessageEvent<PictureOrder>) => {
  try {
    const bitmap = await decode(data);
    postMessage(bitmap, { transfer: [bitmap] });
  } catch (error) {
    postMessage(String(error));
  }
});

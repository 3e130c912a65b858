/** The part of the speech engines that is used here; they are installed with the workshop, not with the game. */

declare module "phonemizer" {
  export function phonemize(text: string, language: string): Promise<string[]>;
}

declare module "onnxruntime-node" {
  export class Tensor {
    constructor(type: "int64" | "float32", data: BigInt64Array | Float32Array | number[], shape: number[]);
    readonly data: Float32Array;
  }
  export class InferenceSession {
    static create(model: string, options: { intraOpNumThreads: number }): Promise<InferenceSession>;
    run(inputs: Record<string, Tensor>): Promise<Record<string, Tensor>>;
  }
}

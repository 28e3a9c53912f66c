declare module "subset-font" {
  export default function subsetFont(
    font: Buffer,
    characters: string,
    options?: { noHinting?: boolean; noLayoutClosure?: boolean },
  ): Promise<Buffer>;
}

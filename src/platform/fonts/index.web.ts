import type { FontFile, LoadFonts } from "./types";

export type * from "./types";

const loading = new Map<string, Promise<unknown>>();

function load(name: string, file: FontFile) {
  const known = loading.get(name);
  if (known) return known;
  const face = new FontFace(name, `url("${file}")`);
  document.fonts.add(face);
  const done = face.load().catch((error: unknown) => {
    loading.delete(name);
    console.error(`The font ${name} didn't load`, error);
  });
  loading.set(name, done);
  return done;
}

export const loadFonts: LoadFonts = async (faces) => {
  await Promise.all(Object.entries(faces).map(([name, file]) => load(name, file)));
};

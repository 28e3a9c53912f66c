/** Where the parts of the file format lie, in bytes. */
const HEADER = 12;
const TABLE_RECORD = 16;

/** What letters need and icons don't. */
const superfluous = ["FFTM", "GDEF", "GPOS", "GSUB", "cvt ", "gasp"];

const padded = (data: Buffer) => Buffer.concat([data, Buffer.alloc(-data.length & 3)]);

function checksum(data: Buffer) {
  let sum = 0;
  for (let at = 0; at < data.length; at += 4) sum = (sum + data.readUInt32BE(at)) >>> 0;
  return sum;
}

function readTables(font: Buffer) {
  const tables = new Map<string, Buffer>();
  for (let index = 0; index < font.readUInt16BE(4); index++) {
    const record = HEADER + index * TABLE_RECORD;
    const start = font.readUInt32BE(record + 8);
    const end = start + font.readUInt32BE(record + 12);
    tables.set(font.toString("latin1", record, record + 4), font.subarray(start, end));
  }
  return tables;
}

function writeTables(tables: Map<string, Buffer>) {
  const sorted = Array.from(tables).sort(([one], [other]) => (one < other ? -1 : 1));
  const directory = Buffer.alloc(HEADER + sorted.length * TABLE_RECORD);
  const power = Math.floor(Math.log2(sorted.length));
  directory.writeUInt32BE(0x10000, 0);
  directory.writeUInt16BE(sorted.length, 4);
  directory.writeUInt16BE(2 ** power * TABLE_RECORD, 6);
  directory.writeUInt16BE(power, 8);
  directory.writeUInt16BE((sorted.length - 2 ** power) * TABLE_RECORD, 10);
  let start = directory.length;
  for (const [index, [tag, table]] of sorted.entries()) {
    const record = HEADER + index * TABLE_RECORD;
    directory.write(tag, record, "latin1");
    directory.writeUInt32BE(checksum(padded(table)), record + 4);
    directory.writeUInt32BE(start, record + 8);
    directory.writeUInt32BE(table.length, record + 12);
    start += padded(table).length;
  }
  return Buffer.concat([directory, ...sorted.map(([, table]) => padded(table))]);
}

/** The numbers of the glyphs that stand for these characters (table "cmap", format 4). */
function glyphsOf(cmap: Buffer, codes: Set<number>) {
  const glyphs = new Map<number, number>();
  for (let index = 0; index < cmap.readUInt16BE(2); index++) {
    const table = cmap.subarray(cmap.readUInt32BE(8 + index * 8));
    if (table.readUInt16BE(0) !== 4) continue;
    const size = table.readUInt16BE(6);
    for (let at = 14; at < 14 + size; at += 2) {
      const last = table.readUInt16BE(at);
      const first = table.readUInt16BE(at + size + 2);
      const shift = table.readUInt16BE(at + size * 2 + 2);
      const list = at + size * 3 + 2;
      const distance = table.readUInt16BE(list);
      for (let code = first; code <= last; code++) {
        if (!codes.has(code)) continue;
        const number = distance ? table.readUInt16BE(list + distance + (code - first) * 2) : code;
        glyphs.set(code, (number + shift) & 0xffff);
      }
    }
  }
  return glyphs;
}

/**
 * The same TrueType font with the outlines of these characters alone. For icons: what joins letters or
 * sharpens them on old screens goes, too.
 */
export function subsetFont(font: Buffer, codes: Set<number>): Buffer {
  const tables = readTables(font);
  const table = (tag: string) => {
    const found = tables.get(tag);
    if (!found) throw new Error(`The font has no table "${tag}"`);
    return found;
  };
  const found = glyphsOf(table("cmap"), codes);
  if (found.size < codes.size) throw new Error("The font lacks some of the characters");
  // The first stands for all characters that the font doesn't have.
  const glyphs = new Set([0, ...found.values()]);

  const outlines = table("glyf");
  const places = table("loca");
  const isLong = table("head").readUInt16BE(50) === 1;
  const count = table("maxp").readUInt16BE(4);
  const placeOf = (glyph: number) =>
    isLong ? places.readUInt32BE(glyph * 4) : places.readUInt16BE(glyph * 2) * 2;

  const kept: Buffer[] = [];
  const newPlaces = Buffer.alloc(places.length);
  let place = 0;
  for (let glyph = 0; glyph <= count; glyph++) {
    if (isLong) newPlaces.writeUInt32BE(place, glyph * 4);
    else newPlaces.writeUInt16BE(place / 2, glyph * 2);
    if (!glyphs.has(glyph)) continue;
    const outline = padded(outlines.subarray(placeOf(glyph), placeOf(glyph + 1)));
    if (outline.length > 0 && outline.readInt16BE(0) < 0) {
      throw new Error("A glyph is put together from others");
    }
    kept.push(outline);
    place += outline.length;
  }

  for (const tag of superfluous) tables.delete(tag);
  const noNames = Buffer.from(table("post").subarray(0, 32));
  noNames.writeUInt32BE(0x30000, 0);
  tables.set("post", noNames).set("glyf", Buffer.concat(kept)).set("loca", newPlaces);
  return writeTables(tables);
}

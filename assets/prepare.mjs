// Writes the program's icons, emoticons, font and their licences into the folder TARGET.
// Usage: node prepare.mjs TARGET
// TARGET must contain node_modules with the packages of package-lock.json.
import { copyFileSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import { inflateSync } from "node:zlib";

const here = dirname(fileURLToPath(import.meta.url));
const target = process.argv[2];
const pictures = join(target, "node_modules/@phosphor-icons/core");
const emojis = join(target, "node_modules/@iconify-json/fluent-emoji-flat");
const subsets = join(target, "node_modules/@fontsource/wix-madefor-display");
const { Font } = createRequire(join(target, "package.json"))("fonteditor-core");

function pictureOf(icon, picture) {
    if (picture === "drawn")
        return join(here, "icons", `${icon}.svg`);
    const [weight, name] = picture.split("/");
    const file = weight === "regular" ? name : `${name}-${weight}`;
    return join(pictures, "assets", weight, `${file}.svg`);
}

// Some emojis are defined as mirror images of others.
function emojiOf(set, name) {
    const { parent, hFlip } = set.aliases[name] ?? {};
    const shapes = set.icons[parent ?? name].body;
    const drawing = hFlip ? `<g transform="matrix(-1 0 0 1 ${set.width} 0)">${shapes}</g>` : shapes;
    const size = `width="${set.width}" height="${set.height}"`;
    return `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${drawing}</svg>`;
}

function readSubset(subset, weight) {
    const file = join(subsets, "files", `wix-madefor-display-${subset}-${weight}-normal.woff`);
    return Font.create(readFileSync(file), {
        type: "woff",
        inflate: (data) => Array.from(inflateSync(Buffer.from(data))),
        compound2simple: true,
        hinting: true,
        kerning: true,
    });
}

// Merges two subsets of the font into one file. Qt uses only one file for each weight of a family,
// and would show the characters of a second file in another font.
function mergeSubsets(weight, style) {
    const font = readSubset("latin", weight);
    const known = new Set(font.get().glyf.flatMap((glyph) => glyph.unicode ?? []));
    const rest = readSubset("latin-ext", weight);
    for (const glyph of rest.get().glyf)
        glyph.unicode = (glyph.unicode ?? []).filter((letter) => !known.has(letter));
    font.merge(rest, { scale: 1 });
    Object.assign(font.get().name, { fontFamily: "Wix Madefor Display", fontSubFamily: style });
    return font.write({ type: "ttf", toBuffer: true, hinting: true, kerning: true });
}

for (const folder of ["icons", "emoticons", "fonts"])
    mkdirSync(join(target, folder), { recursive: true });

const icons = JSON.parse(readFileSync(join(here, "icons.json"), "utf8"));
for (const [icon, picture] of Object.entries(icons))
    copyFileSync(pictureOf(icon, picture), join(target, "icons", `${icon}.svg`));

const emojiSet = JSON.parse(readFileSync(join(emojis, "icons.json"), "utf8"));
const emoticons = JSON.parse(readFileSync(join(here, "emoticons.json"), "utf8"));
for (const [emoticon, emoji] of Object.entries(emoticons))
    writeFileSync(join(target, "emoticons", `${emoticon}.svg`), emojiOf(emojiSet, emoji));

for (const [weight, style] of [[400, "Regular"], [600, "SemiBold"], [700, "Bold"]])
    writeFileSync(join(target, "fonts", `${weight}.ttf`), mergeSubsets(weight, style));

// The emoticons' package contains only the name of its licence. The icons have the same licence, so
// their text is used.
const { author } = JSON.parse(readFileSync(join(emojis, "info.json"), "utf8"));
const licence = readFileSync(join(pictures, "LICENSE"), "utf8");
writeFileSync(join(target, "licences.json"), JSON.stringify({
    "@fontsource/wix-madefor-display": readFileSync(join(subsets, "LICENSE"), "utf8"),
    "@iconify-json/fluent-emoji-flat":
        licence.replace(/^Copyright.*$/m, `Copyright (c) ${author.name}`),
    "@phosphor-icons/core": licence,
}));

// Writes the licences of everything that the program uses into a resource file in its folder, and
// the licences of everything that its Debian package contains into the package's copyright file.
// Usage: node collect-licences.mjs PROGRAM RCC ASSETS MEDIA
// ASSETS is the JSON file with the licences of the pictures and the font, MEDIA the folder with the
// npm packages of the media library. If a package has no licence text, the build stops.
import { execFileSync, spawnSync } from "node:child_process";
import { existsSync, mkdirSync, readFileSync, realpathSync, rmSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { partsOf } from "./media-library-parts.mjs";

const [program, rcc, assets, media] = process.argv.slice(2);
const target = join(dirname(program), "licences.rcc");
const folder = join(dirname(program), "licences");
// Packages whose files the program reads at run time.
const dataPackages = ["hunspell-en-us", "hunspell-pl", "sound-theme-freedesktop"];
const longTexts = "/usr/share/common-licenses";

const libraries = execFileSync("ldd", [program], { encoding: "utf8" })
    .split("\n")
    .flatMap((line) => line.match(/(?:=> |^\s+)(\/\S+) \(0x/)?.[1] ?? [])
    .sort();

const mediaPackages = Object.entries(
    JSON.parse(readFileSync(join(media, "node_modules/.package-lock.json"), "utf8")).packages)
    .map(([path, { version, license }]) => ({ name: path.replace("node_modules/", ""), version, license }));

// This runs after each link of the program, but the libraries rarely change.
const list = join(folder, "libraries");
const used = libraries.concat(mediaPackages.map(({ name, version }) => `${name} ${version}`)).join("\n");
const isNew = (path) => !existsSync(path) || readFileSync(path, "utf8") !== used;
if (existsSync(target) && !isNew(list))
    process.exit();
rmSync(folder, { recursive: true, force: true });
mkdirSync(folder, { recursive: true });

function fail(message) {
    console.error(message);
    process.exit(1);
}

// dpkg knows some files by a path with "/usr" in front, and others by the path without it.
function packagesOf(files) {
    const spellings = (file) => [file, `/usr${file}`, file.replace(/^\/usr/, ""), realpathSync(file)];
    const answer = spawnSync("dpkg", ["-S", ...new Set(files.flatMap(spellings))], { encoding: "utf8" });
    const owners = new Map();
    for (const line of answer.stdout.split("\n")) {
        const [, owner, file] = line.match(/^([^:, ]+)[^ ]*: (.*)$/) ?? [];
        if (owner)
            owners.set(file, owner);
    }
    return files.map((file) => spellings(file).map((name) => owners.get(name)).find((owner) => owner)
        ?? fail(`No package has ${file}, so that its licence isn't known.`));
}

const entries = []; // licence texts, each with the packages that it covers
function add(text, name) {
    if (!text?.trim())
        fail(`The package ${name} has no licence text.`);
    const known = entries.find((entry) => entry.text === text);
    if (!known)
        entries.push({ text, packages: [name] });
    else if (!known.packages.includes(name))
        known.packages.push(name);
}

const referred = new Map(); // from a file in longTexts to the packages that refer to it
function addTerms(text, name) {
    add(text, name);
    for (const [, title] of text.matchAll(/common-licenses\/([A-Za-z0-9.+-]*[A-Za-z0-9+])/g)) {
        const path = realpathSync(join(longTexts, title));
        referred.set(path, [...(referred.get(path) ?? []), name]);
    }
}

const binaries = [...new Set([...packagesOf(libraries), ...dataPackages])];
const sources = execFileSync("dpkg-query", ["-W", "-f", "${Package} ${source:Package}\n", ...binaries],
    { encoding: "utf8" });
for (const line of sources.trim().split("\n").sort()) {
    const [binary, source] = line.split(" ");
    const path = `/usr/share/doc/${binary}/copyright`;
    addTerms(existsSync(path) ? readFileSync(path, "utf8") : "", source);
}
for (const [name, text] of Object.entries(JSON.parse(readFileSync(assets, "utf8"))))
    add(text, name);
// The npm packages contain only the names of their licences.
for (const { name, license } of mediaPackages) {
    const path = join(longTexts, license ?? "");
    add(license && existsSync(path) ? readFileSync(path, "utf8") : "", name);
}

// The media library's package has no licence texts for the projects that are built into the
// library. Debian's packages of the same projects have some of them.
const debianSources = { "abseil-cpp": "abseil", libaom: "aom", libsrtp: "libsrtp2" };
const installed = new Map(execFileSync("dpkg-query", ["-W", "-f", "${source:Package} ${Package}\n"],
    { encoding: "utf8" }).split("\n").map((line) => line.split(" ")));
const parts = partsOf(join(media, "libmedia.so"));
for (const part of parts) {
    add("This is a part of the media library, whose package has no licence texts for the library's parts. "
        + "Texts that follow here come from Debian's package of the same software.", part);
    const path = `/usr/share/doc/${installed.get(debianSources[part] ?? part)}/copyright`;
    if (existsSync(path))
        addTerms(readFileSync(path, "utf8"), part);
}

for (const [path, names] of referred)
    names.forEach((name) => add(readFileSync(path, "utf8"), name));

entries.forEach(({ text }, i) => writeFileSync(join(folder, `${i}.txt`), text));
writeFileSync(join(folder, "index.json"), JSON.stringify(entries.map(({ packages }) => packages)));
const files = [...entries.keys()].map((i) => `${i}.txt`).concat("index.json");
writeFileSync(join(folder, "licences.qrc"), `<RCC><qresource prefix="/licences">${
    files.map((file) => `<file>${file}</file>`).join("")}</qresource></RCC>`);
execFileSync(rcc, ["--binary", "--compress-algo", "zlib", "--compress", "9", join(folder, "licences.qrc"), "-o", target]);

const inPackage = new Set([...Object.keys(JSON.parse(readFileSync(assets, "utf8"))),
    ...mediaPackages.map(({ name }) => name), ...parts]);
const terms = entries.map(({ text, packages }) => [packages.filter((name) => inPackage.has(name)), text])
    .filter(([names]) => names.length > 0);
writeFileSync(join(folder, "copyright"), "Orvo's package also holds work of others, under these terms.\n"
    + terms.map(([names, text]) => `\n${"=".repeat(78)}\n${names.join(", ")}\n\n${text.trim()}\n`).join(""));
writeFileSync(list, used);

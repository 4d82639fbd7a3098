// Finds the names of the projects that are built into the media library. Its package doesn't list
// them, but the library file contains source paths and texts by which they are recognized.
import { readFileSync } from "node:fs";

const texts = {
    dav1d: "Dav1dDecoder",
    libaom: "AOMedia Project AV1 Encoder",
    libsrtp: "srtp_protect",
    libvpx: "libvpx_vp8_encoder",
    libyuv: "/libyuv/source/",
    openh264: "openh264 codec version",
    webrtc: "modules/rtp_rtcp/",
};

export function partsOf(library) {
    const content = readFileSync(library, "latin1");
    const named = [/third_party\/([\w+-]+)\//g, /registry\/src\/[^/]+\/([\w+-]+?)-\d[\w.+-]*\//g]
        .flatMap((path) => [...content.matchAll(path)].map(([, name]) => name));
    const recognized = Object.keys(texts).filter((name) => content.includes(texts[name]));
    return [...new Set([...named, ...recognized])].sort();
}

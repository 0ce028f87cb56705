const REPLACEMENT = "\ufffd";

/** As a `TextDecoder` that keeps a byte order mark: each broken sequence becomes one replacement character. */
export function decodeUtf8(bytes: Uint8Array): string {
  let text = "";
  for (let at = 0; at < bytes.length; ) {
    const lead = bytes[at++]!;
    if (lead < 0xc2 || lead > 0xf4) {
      text += lead < 0x80 ? String.fromCharCode(lead) : REPLACEMENT;
      continue;
    }
    let missing = lead < 0xe0 ? 1 : lead < 0xf0 ? 2 : 3;
    let codePoint = lead & (0x3f >> missing);
    // The range of the second byte rules out overlong forms, surrogates and what lies beyond Unicode.
    let lowest = lead === 0xe0 ? 0xa0 : lead === 0xf0 ? 0x90 : 0x80;
    let highest = lead === 0xed ? 0x9f : lead === 0xf4 ? 0x8f : 0xbf;
    for (; missing > 0 && bytes[at]! >= lowest && bytes[at]! <= highest; missing--) {
      codePoint = (codePoint << 6) | (bytes[at++]! & 0x3f);
      lowest = 0x80;
      highest = 0xbf;
    }
    text += missing === 0 ? String.fromCodePoint(codePoint) : REPLACEMENT;
  }
  return text;
}

/** Converts a number typed on a Chinese keyboard to plain digits: "１。５" to "1.5". */
export const plainNumber = (text: string) => text.normalize('NFKC').replace('。', '.').trim()

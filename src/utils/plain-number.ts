/** A number in plain digits, as it is typed on a Chinese keyboard too: "１。５" is "1.5". */
export const plainNumber = (text: string) => text.normalize('NFKC').replace('。', '.').trim()

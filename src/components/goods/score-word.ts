/** Returns the word for a score of 1 to 5 stars. */
export const scoreWord = (score: number | string) => ['非常差', '差', '一般', '好', '非常好'][Number(score) - 1] ?? ''

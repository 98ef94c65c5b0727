/** Compares ids: chat records contain them as numbers or as text. */
export const isSame = (one: unknown, other: unknown) => Number(one) === Number(other)

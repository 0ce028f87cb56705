// `**` and `Math.log` may differ in their last bit between versions of Node.js, and a figure of 13 digits shows that.
// Adding, multiplying and dividing are the same everywhere, so the generator's powers and logarithms use nothing else.

/** Enough for each series below to reach the precision of a double. */
const TERMS = 20;

/** The natural logarithm of a positive number. */
export function logarithm(value: number): number {
  if (value > 2) return logarithm(value / 2) + Math.LN2;
  if (value < 0.5) return -logarithm(1 / value);
  // The series of 2 artanh(x).
  const x = (value - 1) / (value + 1);
  let sum = 0;
  for (let term = TERMS; term >= 0; term--) sum = sum * x * x + 1 / (2 * term + 1);
  return 2 * x * sum;
}

function exponential(x: number): number {
  if (x < 0) return 1 / exponential(-x);
  if (x > Math.LN2) return 2 * exponential(x - Math.LN2);
  let sum = 1;
  for (let term = TERMS; term > 0; term--) sum = 1 + (sum * x) / term;
  return sum;
}

/** `base ** exponent`, for a positive base. */
export const power = (base: number, exponent: number): number => exponential(exponent * logarithm(base));

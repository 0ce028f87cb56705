/** A filter whose frequency may move while it runs. */
export class Filter {
  /**
   * State carried from sample to sample: each signal needs its own filter, fed in order.
   */
  private first = 0;
  private second = 0;

  constructor(
    private readonly kind: "low" | "band" | "high",
    private readonly rate: number,
    private readonly resonance = 0.7,
  ) {}

  next(input: number, frequency: number): number {
    // The tangent grows without bound towards half the rate; the cap stops before it, at 21600 for
    // a rate of 48000.
    const g = Math.tan(Math.PI * Math.min(0.45, frequency / this.rate));
    const k = 1 / this.resonance;
    const a = 1 / (1 + g * (g + k));
    const high = input - this.second;
    const band = a * (this.first + g * high);
    const low = this.second + g * band;
    this.first = 2 * band - this.first;
    this.second = 2 * low - this.second;
    if (this.kind === "low") return low;
    // Multiplying by k brings the band's peak to the input's level.
    return this.kind === "band" ? band * k : input - k * band - low;
  }
}

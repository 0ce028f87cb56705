export interface NumberUnitRule {
  /** The rule applies to magnitudes strictly above this. */
  readonly threshold: number;
  readonly divisor: number;
  readonly unit: string;
  readonly decimals: number;
}

/** Writes large numbers with the units of ten thousand and its powers. */
export class NumberUnitConverter {
  /** For every number but damage. */
  static readonly GENERAL_RULES: readonly NumberUnitRule[] = [
    { threshold: 1e20, divisor: 1e20, unit: "垓", decimals: 3 },
    { threshold: 1e16, divisor: 1e16, unit: "京", decimals: 3 },
    { threshold: 1e12, divisor: 1e12, unit: "兆", decimals: 3 },
    { threshold: 1e8, divisor: 1e8, unit: "亿", decimals: 2 },
    { threshold: 1e6, divisor: 1e4, unit: "万", decimals: 2 },
  ];

  /** For floating damage: digits tell more than units there. */
  static readonly DAMAGE_RULES: readonly NumberUnitRule[] = [
    { threshold: 1e20, divisor: 1e20, unit: "垓", decimals: 3 },
    { threshold: 1e16, divisor: 1e12, unit: "兆", decimals: 3 },
    { threshold: 1e8, divisor: 1e4, unit: "万", decimals: 0 },
  ];

  static formatGeneral(value: number): string {
    return NumberUnitConverter.format(value, NumberUnitConverter.GENERAL_RULES);
  }

  static formatDamage(value: number): string {
    return NumberUnitConverter.format(value, NumberUnitConverter.DAMAGE_RULES);
  }

  static format(value: number, rules: readonly NumberUnitRule[]): string {
    const magnitude = Math.abs(value);
    const sign = value < 0 ? "-" : "";
    for (const { threshold, divisor, unit, decimals } of rules) {
      if (magnitude > threshold) return `${sign}${(magnitude / divisor).toFixed(decimals)}${unit}`;
    }
    return `${sign}${magnitude}`;
  }
}

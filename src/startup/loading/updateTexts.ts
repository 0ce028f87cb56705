/** Sizes and speeds of a download as the player reads them. */

const KILO = 1024;
const MEGA = KILO * KILO;

export function bytesText(bytes: number): string {
  if (bytes <= 0) return "0 B";
  if (bytes < KILO) return `${bytes} B`;
  if (bytes < MEGA) return `${(bytes / KILO).toFixed(1)} KB`;
  return `${(bytes / MEGA).toFixed(2)} MB`;
}

export function speedText(bytesPerSecond: number): string {
  if (bytesPerSecond <= 0) return "-- KB/s";
  if (bytesPerSecond < MEGA) return `${(bytesPerSecond / KILO).toFixed(1)} KB/s`;
  return `${(bytesPerSecond / MEGA).toFixed(2)} MB/s`;
}

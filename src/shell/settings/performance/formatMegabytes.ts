/**
 * Divides by 1,048,576 (1024 × 1024) and rounds to a whole number, so 5,242,880 bytes give "5 MB"
 * and anything below 524,288 gives "0 MB".
 */
export function formatMegabytes(bytes: number): string {
  return `${Math.round(bytes / 1_048_576)} MB`;
}

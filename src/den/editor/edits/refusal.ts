import type { DenLayout } from '@/core/wire/den';

/** Why an edit left the Den as it was, in words for the person. */
export class Refusal {
  constructor(readonly reason: string) {}
}

/** The Den after an edit. It shares whatever did not change with the one before. */
export type Edited = DenLayout | Refusal;

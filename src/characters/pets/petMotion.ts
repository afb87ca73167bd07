import type { PetBody } from '../figure/characterArt';

/** What moves a pet's limbs. Where it stands is up to whoever shows it. */
export type PetMotion = Pick<PetBody, 'update' | 'dispose'>;

/** What moves a pet's limbs. Where it stands is up to whoever shows it. */
export interface PetMotion {
  update(dt: number, moving: boolean, running: boolean, speed?: number, pose?: 'sit' | 'lie'): void;
  dispose(): void;
}

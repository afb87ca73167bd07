import { lazy, Suspense } from 'react';

// Its 3D code is large: only this page ever loads it.
const CharacterPanel = lazy(() => import('@/characters/CharacterPanel'));

export function CharacterPage() {
  return (
    <Suspense fallback={<p role="status">Loading character editor...</p>}>
      <CharacterPanel />
    </Suspense>
  );
}

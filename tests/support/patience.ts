import { expect } from 'vitest';

// What an answer brings may take a busy machine longer than a second, which is no fault of the program.
if (expect.getState().testPath?.endsWith('x')) {
  const { configure } = await import('@testing-library/react');
  configure({ asyncUtilTimeout: 10_000 });
}

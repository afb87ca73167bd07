/**
 * Takes in answers whose contents come from services outside. It brings the schema library along, so only pieces
 * that are loaded when they are needed may import it.
 */
import { type GenericSchema, type InferOutput, safeParse } from 'valibot';

/** The answer as its shape describes it. One that can't be used fails without words: the view has its own. */
export async function usable<Shape extends GenericSchema>(
  shape: Shape,
  answer: Promise<unknown>,
): Promise<InferOutput<Shape>> {
  const { success, output, issues } = safeParse(shape, await answer);
  if (!success) throw new Error('', { cause: issues });
  return output;
}

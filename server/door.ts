/** Where input comes in: the known fields of a known shape pass, and the rest stays outside. */
import { type GenericSchema, type InferOutput, safeParse } from 'valibot';
import { badRequest } from './refusal';

export function admit<Shape extends GenericSchema>(shape: Shape, given: unknown): InferOutput<Shape> {
  const { success, output, issues } = safeParse(shape, given, { abortEarly: true });
  if (!success) throw badRequest(issues[0].message);
  return output;
}

type Shapes = Readonly<Record<string, GenericSchema>>;

/** The input of one endpoint. One that takes no body or query gets none. */
export const admitTo = (shapes: Shapes, endpoint: string, given: unknown): unknown => {
  const shape = Object.hasOwn(shapes, endpoint) && shapes[endpoint];
  return shape ? admit(shape, given) : undefined;
};

/** The arguments of a hub's method, in their order. What is given beyond them is dropped. */
export function admitArguments(calls: object, method: string, given: unknown[]): unknown[] {
  const shapes = Object.hasOwn(calls, method) && (calls as Record<string, readonly GenericSchema[]>)[method];
  return shapes ? shapes.map((shape, at) => admit(shape, given[at])) : [];
}

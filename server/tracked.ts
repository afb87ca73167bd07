/** Records that tell when they are changed in place, at any depth, so that nobody can forget to save them. */

const plainOf = new WeakMap<object, object>();
const plain = (value: unknown) => (isObject(value) && plainOf.get(value)) || value;
const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;

class Follower implements ProxyHandler<Record<PropertyKey, unknown>> {
  /** Reading a part twice gives the same object, as it would without a follower. */
  private readonly parts = new WeakMap<object, object>();

  constructor(private readonly changed: () => void) {}

  follow<T extends object>(part: T): T {
    const known = this.parts.get(part);
    if (known) return known as T;
    const followed = new Proxy(part as Record<PropertyKey, unknown>, this);
    this.parts.set(part, followed);
    plainOf.set(followed, part);
    return followed as T;
  }

  get(target: Record<PropertyKey, unknown>, key: PropertyKey): unknown {
    const value = plain(target[key]);
    return isObject(value) ? this.follow(value) : value;
  }

  set(target: Record<PropertyKey, unknown>, key: PropertyKey, value: unknown): boolean {
    const next = plain(value);
    if (target[key] === next && key in target) return true;
    target[key] = next;
    this.changed();
    return true;
  }

  deleteProperty(target: Record<PropertyKey, unknown>, key: PropertyKey): boolean {
    delete target[key];
    this.changed();
    return true;
  }
}

/** Changes have to go through the result: those made to the given object itself are not noticed. */
export const tracked = <T extends object>(record: T, changed: () => void): T =>
  new Follower(changed).follow(plain(record) as T);

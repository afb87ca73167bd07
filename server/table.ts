/** Records by id, in the order in which they were added. Whatever changes in them reaches the store by itself. */
import { tracked } from './tracked';

export interface Store {
  /** A table's records by their keys, which sort in the order of adding. */
  read(table: string): Iterable<[key: string, record: object]>;
  /** Undefined removes the record. */
  write(key: string, record: object | undefined): void;
}

export const keyAt = (table: string, position: number) => `${table}/${String(position).padStart(12, '0')}`;
const positionIn = (key: string) => Number(key.slice(key.indexOf('/') + 1));

export class Table<T extends { id: string | number }> extends Map<T['id'], T> {
  private readonly storeKeys = new Map<T['id'], string>();
  private lastPosition = 0;
  private readonly listeners: (() => void)[] = [];

  constructor(
    private readonly name: string,
    private readonly store: Store,
  ) {
    super();
    for (const [key, record] of store.read(name)) {
      this.lastPosition = positionIn(key);
      this.keep(key, record as T);
    }
  }

  /** Runs with every change to the table or a record in it. What else changes along with it may not be done by then. */
  onChange(run: () => void): void {
    this.listeners.push(run);
  }

  /** Gives the record as it is kept: changes to it are saved, those to the given object may not be. */
  add(record: T): T {
    this.set(record.id, record);
    return this.get(record.id) as T;
  }

  override set(id: T['id'], record: T): this {
    const key = this.storeKeys.get(id) ?? keyAt(this.name, ++this.lastPosition);
    this.keep(key, record);
    this.write(key, record);
    return this;
  }

  override delete(id: T['id']): boolean {
    const key = this.storeKeys.get(id);
    if (key === undefined) return false;
    this.storeKeys.delete(id);
    this.write(key, undefined);
    return super.delete(id);
  }

  override clear(): void {
    for (const id of [...this.keys()]) this.delete(id);
  }

  private write(key: string, record: T | undefined): void {
    this.store.write(key, record);
    for (const run of this.listeners) run();
  }

  private keep(key: string, record: T): void {
    const kept: T = tracked(record, () => {
      // Somebody may still hold a record that was deleted or replaced.
      if (this.get(record.id) === kept) this.write(key, record);
    });
    this.storeKeys.set(record.id, key);
    super.set(record.id, kept);
  }
}

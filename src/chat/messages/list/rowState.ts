import { createContext, useContext, useState } from 'react';

/** What the rows of a list remember, by message and name. */
export const ListMemory = createContext<Map<string, unknown> | null>(null);
export const RowId = createContext(0);

/**
 * State of a part of a row that outlives it. Rows leave the page when they are scrolled away, and what someone has
 * done in them, such as lifting a cover, must not be undone by that. Outside a list it is ordinary state.
 */
export function useRowState<T>(name: string, initial: T): [T, (value: T) => void] {
  const memory = useContext(ListMemory);
  const key = `${useContext(RowId)} ${name}`;
  const [value, setValue] = useState(() => (memory?.has(key) ? (memory.get(key) as T) : initial));
  return [
    value,
    (next) => {
      memory?.set(key, next);
      setValue(next);
    },
  ];
}

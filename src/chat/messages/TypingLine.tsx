import { Fragment } from 'react';
import styles from './TypingLine.module.css';

/** Who is typing. It keeps its place while nobody is, so that the messages above stay where they are. */
export function TypingLine({ names }: { names: readonly string[] }) {
  return (
    <div className={styles.line}>
      {names.length > 0 && (
        <>
          <span className={styles.dots} aria-hidden>
            <i />
            <i />
            <i />
          </span>
          <span className="cut">
            {names.map((name, index) => (
              <Fragment key={`${index} ${name}`}>
                {index > 0 && ' and '}
                <b>{name}</b>
              </Fragment>
            ))}
            {names.length === 1 ? ' is' : ' are'} typing
          </span>
        </>
      )}
    </div>
  );
}

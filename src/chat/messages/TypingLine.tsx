import { Fragment } from 'react';

/** Who is typing. It keeps its place while nobody is, so that the messages above stay where they are. */
export function TypingLine({ names }: { names: readonly string[] }) {
  return (
    <div className="typing">
      {names.length > 0 && (
        <>
          <span className="dots" aria-hidden>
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

/*
 * Shows fixed instructions for starting a table game; it takes no props and reads no state, and
 * ItemPanel places it where other kinds of item get their content editors.
 */
import styles from './properties.module.css';

export const GameTableGuide = () => (
  <div className={styles.hint}>
    <b>Play table games</b>
    <ol className={styles.steps}>
      <li>
        Save the room, then walk to any chair and press <kbd className="kbd">E</kbd> or tap <b>Sit here</b>.
      </li>
      <li>
        In the table panel, pick a game and press <b>Set up table</b>.
      </li>
      <li>
        Chess, Draughts, Turkish Draughts and Backgammon need two players in opposite chairs. Okey and 101
        Okey need all four chairs.
      </li>
    </ol>
    <p>
      The game starts when every player chair is taken. Room changes can’t be saved while a game is being
      played.
    </p>
  </div>
);

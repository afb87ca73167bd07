/*
 * Table test of isOtherMicrophoneMeant: each row gives the device in use, the stored choice, the
 * inputs in listed order, and whether another capture is due.
 */
import { expect, it } from 'vitest';
import { isOtherMicrophoneMeant } from './watchMicrophone';

const BUILT_IN = { deviceId: 'a', groupId: 'laptop' };
const HEADSET = { deviceId: 'b', groupId: 'headset' };
/**
 * Borrows the group of the device it stands for, so a moved default differs in groupId while its
 * deviceId stays 'default'.
 */
const systemDefault = ({ groupId }: { groupId: string }) => ({ deviceId: 'default', groupId });

it.each([
  [
    'the chosen headset is back',
    systemDefault(BUILT_IN),
    'b',
    [systemDefault(BUILT_IN), BUILT_IN, HEADSET],
    true,
  ],
  ['the chosen headset is in use', HEADSET, 'b', [systemDefault(BUILT_IN), BUILT_IN, HEADSET], false],
  ['the chosen headset is away', systemDefault(BUILT_IN), 'b', [systemDefault(BUILT_IN), BUILT_IN], false],
  ['the default moved to the headset', systemDefault(BUILT_IN), '', [systemDefault(HEADSET), HEADSET], true],
  ['the default stayed', systemDefault(BUILT_IN), '', [systemDefault(BUILT_IN), HEADSET], false],
  [
    'the headset was chosen in the browser’s own picker',
    HEADSET,
    '',
    [HEADSET, systemDefault(BUILT_IN), BUILT_IN],
    false,
  ],
  ['the browser names no default', BUILT_IN, '', [BUILT_IN, HEADSET], false],
])('takes notice when %s', (_, current, chosenId, inputs, isOther) => {
  // The rows put the chosen id before the inputs; the function takes them the other way round.
  expect(isOtherMicrophoneMeant(current, inputs, chosenId)).toBe(isOther);
});

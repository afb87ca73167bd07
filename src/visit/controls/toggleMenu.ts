/*
 * Opens the named menu in place of another, or closes it if it is the open one.
 */
import { useVisitStore, type VisitState } from '../visitStore';

export const toggleMenu = (name: NonNullable<VisitState['menu']>) =>
  useVisitStore.setState(({ menu }) => ({ menu: menu === name ? null : name }));

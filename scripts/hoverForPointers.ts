import type { CSSOptions } from 'vite';

type Plugins = NonNullable<Exclude<CSSOptions['postcss'], string | undefined>['plugins']>;

const POINTER_QUERY = '(hover: hover)';

/**
 * Puts every `:hover` rule under `(hover: hover)`: a touch screen counts what was tapped last as hovered, so
 * buttons would keep their lit look after each tap. Stylesheets need not think of it.
 */
export const hoverForPointers: Plugins[number] = {
  postcssPlugin: 'hover-for-pointers',
  Once(root, { AtRule }) {
    root.walkRules(/:hover/, (rule) => {
      const { parent } = rule;
      if (parent?.type === 'atrule' && 'params' in parent && parent.params === POINTER_QUERY) return;
      const hovering = rule.selectors.filter((selector) => selector.includes(':hover'));
      const media = new AtRule({ name: 'media', params: POINTER_QUERY });
      media.append(rule.clone({ selectors: hovering }));
      rule.after(media);
      const others = rule.selectors.flatMap(withoutHover);
      if (others.length > 0) rule.selectors = others;
      else rule.remove();
    });
  },
};

/** What a selector matches without a pointer: `:is(:hover, :focus)` still matches what has the focus. */
function withoutHover(selector: string): string[] {
  const rest = selector.replace(/[^\s(,]*:hover[^,()]*,\s*|,\s*[^\s(,]*:hover[^,()]*(?=[,)])/g, '');
  return rest.includes(':hover') ? [] : [rest];
}

import { dirname, relative, resolve, sep } from 'node:path';

/**
 * Returns a lint rule: an area may only import from the areas listed before it, and only the routes may import another
 * area's screens. Types of records may come from any area. Files outside the areas, such as `app.config.ts`, may import
 * anything.
 * @param {string} root The folder that holds the areas.
 * @param {string[]} areas
 */
export function importOrder(root, areas) {
  const isApplication = root === 'src/app';

  /** @param {import('eslint').Rule.RuleContext} context */
  function create(context) {
    const place = (/** @type {string} */ file) => relative(resolve(context.cwd, root), file).split(sep);
    const [own = '', ...inside] = place(context.filename);
    if (!inside.length) return {};

    function faultOf(/** @type {string} */ address, /** @type {boolean} */ typesOnly) {
      const named = isApplication && address.includes('/') && address.startsWith('#');
      if (!named && !address.startsWith('.')) return undefined;
      const [area = '', folder] = named
        ? address.slice(1).split('/')
        : place(resolve(dirname(context.filename), address));

      if (area === own) return named ? 'Inside an area, imports are relative.' : undefined;
      if (area === '..') return address.includes('src/app/') ? 'Name it as "#area/file".' : undefined;
      if (isApplication && !named) return 'Name another area as "#area/file".';
      if (typesOnly && /\.records(\.ts)?$/.test(address)) return undefined;
      if (!areas.slice(0, areas.indexOf(own)).includes(area))
        return `${own} must not import ${area}: see scripts/area-order.mjs.`;
      return folder === 'screens' && own !== 'routes' ? `The screens of ${area} are its own.` : undefined;
    }

    /** @param {any} node An import or an export. */
    function check({ source, importKind, exportKind }) {
      const message = source && faultOf(String(source.value), (importKind ?? exportKind) === 'type');
      if (message) context.report({ node: source, message });
    }

    return {
      Program(/** @type {import('estree').Program} */ node) {
        if (!areas.includes(own)) context.report({ node, message: `Give ${own} a place in scripts/area-order.mjs.` });
      },
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  }

  return { create };
}

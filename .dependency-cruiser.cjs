/** The order of the rooms: an import may reach upwards in this list, never downwards. Type-only imports are free. */
const rooms = [
  ['protocol', '^protocol/'],
  ['util, model, pipes, directives', '^src/app/(util|model|pipes|directives)/'],
  ['platform', '^src/app/platform/'],
  ['base providers', '^src/app/providers/base/'],
  ['services', '^src/app/services/'],
  ['providers', '^src/app/providers/(?!base/)'],
  ['base classes', '^src/app/baseClasses/'],
  ['components', '^src/app/components/'],
  ['pages', '^src/app/pages/'],
];

// Each room but the last yields one rule: files under its path may not import from any room listed
// after it, so the order of the list is the rule itself. The room "base providers", for one, may
// not reach services, providers, base classes, components or pages. The lookahead in the path of
// "providers" keeps `base/` out of it; without it, one base provider importing another would count
// as reaching downwards. Specs and `/testing/` folders are exempt. Type-only imports are free
// because `tsPreCompilationDeps: false` leaves out dependencies that are gone once TypeScript is
// compiled.
module.exports = {
  forbidden: [
    { name: 'no-circles', severity: 'error', from: {}, to: { circular: true } },
    {
      name: 'protocol-stands-alone',
      severity: 'error',
      from: { path: '^protocol/', pathNot: 'spec\\.ts$' },
      to: { pathNot: '^protocol/' },
    },
    {
      name: 'server-needs-protocol-only',
      severity: 'error',
      from: { path: '^server/' },
      to: { path: '^src/' },
    },
    {
      name: 'app-never-needs-the-server',
      severity: 'error',
      from: { path: '^src/', pathNot: '(spec\\.ts$|/testing/)' },
      to: { path: '^server/' },
    },
    {
      name: 'controls-know-nothing-of-racing',
      severity: 'error',
      from: { path: '^src/app/components/controls/', pathNot: 'spec\\.ts$' },
      to: {
        path: ['^src/app/components/(?!controls/)', '^src/app/providers/(?!(base|navigation)/)'],
      },
    },
    {
      name: 'the-frame-is-for-pages-and-the-root',
      severity: 'error',
      from: { path: '^src/app/components/(?!frame/)', pathNot: 'spec\\.ts$' },
      to: { path: '^src/app/components/frame/' },
    },
    ...rooms.slice(0, -1).map(([name, path], i) => ({
      name: `downwards-from-${name.replace(/, /g, '-')}`,
      severity: 'error',
      from: { path, pathNot: '(spec\\.ts$|/testing/)' },
      to: { path: rooms.slice(i + 1).map(([, below]) => below) },
    })),
  ],
  options: {
    tsPreCompilationDeps: false,
    tsConfig: { fileName: 'tsconfig.json' },
    doNotFollow: { path: 'node_modules' },
    enhancedResolveOptions: { exportsFields: ['exports'], conditionNames: ['import', 'default'] },
  },
};

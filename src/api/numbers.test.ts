import ts from 'typescript'
import { expect, it } from 'vitest'
import { NUMBERS } from './numbers'

// what is sent doesn't go by the table
const sources = import.meta.glob<string>(['./**/*.ts', '!./**/*.test.ts', '!./endpoint.ts', '!./request.ts', '!./records/ordering.ts'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** "number" and "string", whichever a field may be, alone or in a list. */
function kindsOf(type: ts.TypeNode): string[] {
  if (ts.isUnionTypeNode(type) || ts.isIntersectionTypeNode(type)) return type.types.flatMap(kindsOf)
  if (ts.isArrayTypeNode(type)) return kindsOf(type.elementType)
  if (ts.isParenthesizedTypeNode(type)) return kindsOf(type.type)
  if (ts.isLiteralTypeNode(type)) return ts.isNumericLiteral(type.literal) ? ['number'] : ts.isStringLiteral(type.literal) ? ['string'] : []
  return type.kind === ts.SyntaxKind.NumberKeyword ? ['number'] : type.kind === ts.SyntaxKind.StringKeyword ? ['string'] : []
}

/** Fields that are said to be only numbers, or only texts, and endpoints that don't say that their data is a number. */
function typed(): Record<'number' | 'string' | 'silent', Set<string>> {
  const fields = { number: new Set<string>(), string: new Set<string>(), silent: new Set<string>() }
  const visit = (node: ts.Node) => {
    // an order, with the options of its request
    if (ts.isInterfaceDeclaration(node) && node.heritageClauses?.some(clause => clause.getText().includes('Options'))) return
    if (ts.isPropertySignature(node) && node.type) {
      const [kind, ...others] = new Set(kindsOf(node.type))
      if (kind && !others.length) fields[kind as keyof typeof fields].add(node.name.getText())
    }
    if (ts.isCallExpression(node) && node.typeArguments?.[0]?.kind === ts.SyntaxKind.NumberKeyword && !node.getText().includes('number: true'))
      fields.silent.add(node.getText())
    ts.forEachChild(node, visit)
  }
  for (const [file, text] of Object.entries(sources)) visit(ts.createSourceFile(file, text, ts.ScriptTarget.Latest, true))
  return fields
}

it('makes numbers of just the fields that the types call so', () => {
  const { number, string, silent } = typed()
  expect([...number].filter(name => !NUMBERS.has(name)), 'missing in the table').toEqual([])
  expect([...NUMBERS].filter(name => string.has(name)), 'texts in some record').toEqual([])
  expect([...NUMBERS].filter(name => !number.has(name)), 'in no record').toEqual([])
  expect([...silent], 'without `number: true`').toEqual([])
})

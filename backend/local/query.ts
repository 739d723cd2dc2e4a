import { RequestError } from './http.ts';

const COMPARISONS: Record<string, string> = {
  eq: '=',
  neq: '<>',
  gt: '>',
  gte: '>=',
  lt: '<',
  lte: '<=',
  like: 'like',
  ilike: 'ilike',
  cs: '@>',
  cd: '<@',
};
const IS_VALUES = ['null', 'not_null', 'true', 'false', 'unknown'];
const NOT_FILTERS = ['select', 'order', 'limit', 'offset', 'on_conflict', 'columns'];

export function identifier(name: string): string {
  return `"${name.replaceAll('"', '""')}"`;
}

/** An SQL literal without a type, so that the database converts it to the column's type. */
export function literal(text: string): string {
  return `'${text.replaceAll("'", "''")}'`;
}

/** Quotes the columns that the client lists as `a,b`; `*` when it lists none. */
export function columnList(select: string | null): string {
  if (!select || select === '*') return '*';
  return splitList(select)
    .map((name) => identifier(unquote(name)))
    .join(', ');
}

/** A column, or a field of a JSON column: `data->updatedAt`. */
function fieldOf(name: string): string {
  const [column = '', ...path] = name.split('->');
  return [identifier(column), ...path.map(literal)].join(' -> ');
}

export function whereClause(params: URLSearchParams): string {
  const conditions = [...params]
    .filter(([name]) => !NOT_FILTERS.includes(name))
    .map(([name, value]) =>
      name === 'or' || name === 'and' ? group(name, value) : condition(name, value),
    );
  return conditions.length > 0 ? `where ${conditions.join(' and ')}` : '';
}

export function orderClause(order: string | null): string {
  if (!order) return '';
  const parts = splitList(order).map((part) => {
    const [column = '', ...flags] = part.split('.');
    const direction = flags.includes('desc') ? 'desc' : 'asc';
    const nulls = flags.includes('nullsfirst') ? ' nulls first' : ' nulls last';
    const hasNulls = flags.some((flag) => flag.startsWith('nulls'));
    return `${identifier(column)} ${direction}${hasNulls ? nulls : ''}`;
  });
  return `order by ${parts.join(', ')}`;
}

/** One filter such as `eq.5`, `not.is.null` or `in.(a,"b,c")`. */
export function condition(column: string, filter: string): string {
  const dot = filter.indexOf('.');
  const operator = filter.slice(0, dot);
  const value = filter.slice(dot + 1);
  const field = fieldOf(column);

  if (operator === 'not') return `not (${condition(column, value)})`;
  if (operator === 'is' && IS_VALUES.includes(value)) {
    return `${field} is ${value.replace('_', ' ')}`;
  }
  if (operator === 'in') {
    const values = splitList(value.slice(1, -1)).map((item) => literal(unquote(item)));
    return values.length > 0 ? `${field} in (${values.join(', ')})` : 'false';
  }
  const comparison = COMPARISONS[operator];
  if (!comparison) throw unreadable(`${column}=${filter}`);
  const text = operator.endsWith('like') ? value.replaceAll('*', '%') : value;
  return `${field} ${comparison} ${literal(text)}`;
}

/** `(a.eq.x,and(b.gt.5,c.is.null))` */
function group(kind: 'or' | 'and', text: string): string {
  const conditions = splitList(text.slice(1, -1)).map((part) => {
    const nested = /^(or|and)(\(.*\))$/s.exec(part);
    if (nested) return group(nested[1] as 'or' | 'and', nested[2] ?? '');
    const dot = part.indexOf('.');
    if (dot < 0) throw unreadable(part);
    return condition(part.slice(0, dot), unquoteValue(part.slice(dot + 1)));
  });
  return `(${conditions.join(` ${kind} `)})`;
}

function unquoteValue(filter: string): string {
  const quoted = /^((?:not\.)?\w+\.)(".*")$/s.exec(filter);
  return quoted ? `${quoted[1]}${unquote(quoted[2] ?? '')}` : filter;
}

/** Splits at the commas outside of quotes and brackets. */
function splitList(text: string): string[] {
  if (text === '') return [];
  const parts: string[] = [];
  let start = 0;
  let depth = 0;
  let isQuoted = false;
  for (let i = 0; i < text.length; i++) {
    const char = text[i];
    if (isQuoted && char === '\\') i++;
    else if (char === '"') isQuoted = !isQuoted;
    else if (isQuoted) continue;
    else if (char === '(') depth++;
    else if (char === ')') depth--;
    else if (char === ',' && depth === 0) {
      parts.push(text.slice(start, i));
      start = i + 1;
    }
  }
  return [...parts, text.slice(start)];
}

function unquote(text: string): string {
  const isQuoted = text.length > 1 && text.startsWith('"') && text.endsWith('"');
  return isQuoted ? text.slice(1, -1).replace(/\\(.)/gs, '$1') : text;
}

function unreadable(part: string): RequestError {
  const message = `failed to parse filter (${part})`;
  return new RequestError(400, { code: 'PGRST100', message, details: null, hint: null });
}

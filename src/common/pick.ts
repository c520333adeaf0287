/** A record with only these fields of another one. */
export const pick = <T extends object, K extends keyof T>(record: T, ...fields: K[]): Pick<T, K> =>
  Object.fromEntries(fields.map(field => [field, record[field]])) as Pick<T, K>

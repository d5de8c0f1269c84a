import type { MiddlewareHandler } from 'hono'
import { validator } from 'hono/validator'
import { z } from 'zod'
import { formOf } from './form'
import { refuse, type Env } from './frame'

/** A schema's own words as they stand; where it has none, the field is named. */
function checked<Schema extends z.ZodType>(schema: Schema, value: unknown) {
  const result = schema.safeParse(value, {
    error: ({ path, input }) => `${path?.length ? `参数 ${path.join('.')} ` : '请求内容'}${input == null ? '不能为空' : '不正确'}!`,
  })
  if (!result.success) throw refuse(result.error.issues[0]!.message)
  return result.data
}

/**
 * Lets only bodies of this form through, sent as JSON or with photos; the handler finds the record, without any field
 * that the schema doesn't name, in `c.req.valid('json')`. It then has nothing to wait for, so that no second request
 * comes between its checks and its changes.
 */
export const body = <Schema extends z.ZodType<object>>(
  schema: Schema,
): MiddlewareHandler<Env, string, { in: { json: z.input<Schema> }; out: { json: z.output<Schema> } }> => async (c, next) => {
  const { record, uploads } = await formOf(c.req)
  c.req.addValidatedData('json', checked(schema, record))
  await next()
  if (c.res.ok) for (const upload of uploads) c.var.world.uploads.set(upload.name, upload)
}

/** The same for the query: `c.req.valid('query')`. */
export const query = <Schema extends z.ZodType<object>>(schema: Schema) =>
  validator('query', value => checked(schema, value))

// Fields. In queries and beside photos, numbers and truth values travel as texts.

/** For example `numeric(z.int().min(1, '至少需要一人!'))`. */
export const numeric = <Schema extends z.ZodType>(schema: Schema) =>
  z.preprocess(value => typeof value === 'string' && value.trim() ? Number(value) : value, schema)

export const whole = numeric(z.int())

/** One of a few numbers. */
export const code = <const Codes extends readonly number[]>(codes: Codes, otherwise?: string) =>
  numeric(z.literal(codes, otherwise))

export const flag = z.preprocess(value => value === 'true' || (value === 'false' ? false : value), z.boolean())

/** May be left out, and is empty then. */
export const text = z.string().nullish().transform(value => value ?? '')

/** More than blanks. */
export const filled = (otherwise?: string) => z.string(otherwise).regex(/\S/, otherwise)

/** A query gives a list of one as a plain value, and an empty one not at all. */
export const listOf = <Schema extends z.ZodType>(schema: Schema) =>
  z.preprocess(value => value == null || value === '' ? [] : [value].flat(), z.array(schema))

/** The stored paths of a photo field: those just uploaded, or those that this server gave out before. */
export const photos = listOf(z.string().regex(/^\/files\/civora\/\w+\/[\w-]+\.\w+$/))

/** As many as a form of the app takes. */
export const fewPhotos = photos.refine(({ length }) => length <= 4, '最多上传 4 张图片')

/** YYYY-MM */
export const month = z.string().regex(/^\d{4}-(0[1-9]|1[0-2])$/)

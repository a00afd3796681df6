/** A form whose content has been sent: each field is emptied, unless somebody has changed it since. */
export function emptied<Form extends object>(now: Form, sent: Form, empty: Partial<Form>): Form {
  const fields = Object.entries(empty).filter(([field]) =>
    Object.is(now[field as keyof Form], sent[field as keyof Form]),
  );
  return { ...now, ...Object.fromEntries(fields) };
}

/** A form that was to be filled in by a late answer: whoever has filled in a part of that meanwhile keeps it all. */
export function filledLate<Form extends object>(now: Form, asked: Form, answer: Partial<Form>): Form {
  const fields = Object.keys(answer) as (keyof Form)[];
  return fields.every((field) => Object.is(now[field], asked[field])) ? { ...now, ...answer } : now;
}

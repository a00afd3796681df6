/** A page for whoever looks at the preview. Its `script` finds things with `field(id)`. */
export function previewPage(title: string, body: string, script: string): string {
  return `<!doctype html>
<html lang="it">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  body { margin: 0 auto; max-width: 720px; padding: 24px; background: #f3f4f6; color: #16202c;
    font: 16px/1.4 system-ui, sans-serif }
  label { display: block; padding: 8px 0 }
  input, select, button { font: inherit; color: inherit; border: 1px solid #ccd2dc; border-radius: 10px;
    background: #fff; padding: 10px 14px }
  button { cursor: pointer }
  .choices { display: flex; flex-wrap: wrap; gap: 8px; margin: 16px 0 }
  li { font: 13px/1.6 ui-monospace, monospace; overflow-wrap: anywhere }
</style>
<h1>${title}</h1>
${body}
<script>
  const field = (id) => document.getElementById(id);
  ${script}
</script>
</html>`;
}

/** One with a form, which posts each change back to where the page came from. */
export function controlPage(title: string, explained: string, fields: string, script: string): string {
  return previewPage(
    title,
    `<p>${explained}</p>
<form>${fields}</form>
<p id="outcome" role="status"></p>`,
    `const form = document.querySelector('form');
  const send = async (body) => {
    const reply = await fetch(location.pathname, { method: 'POST', body: JSON.stringify(body) });
    return reply.json();
  };
  ${script}`,
  );
}

/** A page for whoever looks at the preview, with a form that posts each change back to where it came from. */
export function controlPage(title: string, explained: string, fields: string, script: string): string {
  return `<!doctype html>
<html lang="it">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>
  body { margin: 0 auto; max-width: 720px; padding: 24px; background: #f3f4f6; color: #16202c;
    font: 16px/1.4 system-ui, sans-serif }
  label { display: block; padding: 8px 0 }
  select, button { font: inherit; color: inherit; border: 1px solid #ccd2dc; border-radius: 10px;
    background: #fff; padding: 10px 14px; cursor: pointer }
</style>
<h1>${title}</h1>
<p>${explained}</p>
<form>${fields}</form>
<p id="outcome" role="status"></p>
<script>
  const form = document.querySelector('form');
  const send = async (body) => {
    const reply = await fetch(location.pathname, { method: 'POST', body: JSON.stringify(body) });
    return reply.json();
  };
  ${script}
</script>
</html>`;
}

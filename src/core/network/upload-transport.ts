/** Sends by XMLHttpRequest, since `fetch` doesn't tell how much of a body has gone out. */
export async function uploadTransport(
  request: Request,
  onSent: (sent: number, total: number) => void,
): Promise<Response> {
  const body = await request.blob();
  request.signal.throwIfAborted();
  return new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest();
    xhr.open(request.method, request.url);
    request.headers.forEach((value, name) => {
      xhr.setRequestHeader(name, value);
    });
    xhr.responseType = 'arraybuffer';
    xhr.upload.onprogress = (event) => onSent(event.loaded, event.total);
    xhr.onload = () => resolve(responseOf(xhr));
    xhr.onerror = () => reject(new TypeError('Failed to upload'));
    xhr.onabort = () => reject(request.signal.reason);
    request.signal.addEventListener('abort', () => xhr.abort());
    xhr.send(body);
  });
}

function responseOf(xhr: XMLHttpRequest): Response {
  const headers = new Headers();
  for (const line of xhr.getAllResponseHeaders().trim().split('\r\n')) {
    const colon = line.indexOf(':');
    if (colon > 0) headers.append(line.slice(0, colon), line.slice(colon + 1).trim());
  }
  // An answer without content may not even have an empty body.
  const body = xhr.response.byteLength > 0 ? xhr.response : null;
  return new Response(body, { status: xhr.status, statusText: xhr.statusText, headers });
}

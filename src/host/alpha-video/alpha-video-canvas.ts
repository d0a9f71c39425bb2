/**
 * Joins the halves of a transparent film (its picture over black, and how opaque that is) on the graphics processor.
 *
 * What a browser has decoded by itself lies in memory as one plane for brightness and two for colour. Taken from there
 * as it is, a frame costs a tenth of what it does through the browser's own conversion; a frame that the graphics
 * processor has decoded is there already.
 */
const VERTEX = `
  attribute vec2 corner;
  varying vec2 at;
  void main() {
    at = vec2(corner.x * 0.25 + 0.25, 0.5 - corner.y * 0.5);
    gl_Position = vec4(corner, 0.0, 1.0);
  }`;
const FRAGMENT = `
  precision mediump float;
  uniform sampler2D film;
  uniform sampler2D blue;
  uniform sampler2D red;
  uniform bool isInPlanes;
  varying vec2 at;
  vec3 colour(vec2 place) {
    vec3 found = texture2D(film, place).rgb;
    if (!isInPlanes) return found;
    float light = 1.1644 * (found.r - 0.0627);
    float b = texture2D(blue, place).r - 0.502;
    float r = texture2D(red, place).r - 0.502;
    return vec3(light + 1.7927 * r, light - 0.2132 * b - 0.5329 * r, light + 2.1124 * b);
  }
  void main() {
    // The coding leaves a little grey where there is nothing.
    float opacity = clamp(colour(vec2(at.x + 0.5, at.y)).g * 1.06 - 0.03, 0.0, 1.0);
    gl_FragColor = vec4(clamp(colour(at), 0.0, opacity), opacity);
  }`;

const PLANES = ['film', 'blue', 'red'];

export class AlphaVideoCanvas {
  private readonly gl: WebGLRenderingContext;
  private readonly isInPlanes: WebGLUniformLocation | null;
  private bytes = new Uint8Array();

  /** Fails where there is no graphics processor, nor anything in its place. */
  constructor(private readonly canvas: OffscreenCanvas) {
    const gl = canvas.getContext('webgl', { antialias: false, depth: false });
    if (!gl) throw new Error('WebGL is not available');
    this.gl = gl;
    const program = programOf(gl);
    gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
    gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW);
    const corner = gl.getAttribLocation(program, 'corner');
    gl.enableVertexAttribArray(corner);
    gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0);

    gl.pixelStorei(gl.UNPACK_ALIGNMENT, 1);
    this.isInPlanes = gl.getUniformLocation(program, 'isInPlanes');
    for (const [at, name] of PLANES.entries()) {
      gl.uniform1i(gl.getUniformLocation(program, name), at);
      gl.activeTexture(gl.TEXTURE0 + at);
      gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
      for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T])
        gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE);
      gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
    }
  }

  /** The frame is twice as wide as what is seen of it. */
  async draw(frame: VideoFrame | ImageBitmap): Promise<void> {
    const { gl, canvas } = this;
    const isInPlanes = 'format' in frame && frame.format === 'I420';
    if (isInPlanes) {
      await this.takePlanes(frame);
    } else {
      gl.activeTexture(gl.TEXTURE0);
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, frame);
    }
    const [width, height] =
      'displayWidth' in frame ? [frame.displayWidth, frame.displayHeight] : [frame.width, frame.height];
    frame.close();
    if (canvas.width !== width / 2 || canvas.height !== height) {
      Object.assign(canvas, { width: width / 2, height });
      gl.viewport(0, 0, width / 2, height);
    }
    gl.uniform1i(this.isInPlanes, Number(isInPlanes));
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
  }

  /** A page has only so many contexts, and those that it forgot count for a long time. */
  dispose(): void {
    this.gl.getExtension('WEBGL_lose_context')?.loseContext();
  }

  private async takePlanes(frame: VideoFrame): Promise<void> {
    const { gl } = this;
    const size = frame.allocationSize();
    if (this.bytes.length !== size) this.bytes = new Uint8Array(size);
    const height = frame.visibleRect?.height ?? frame.codedHeight;
    const planes = await frame.copyTo(this.bytes);
    for (const [at, { offset, stride }] of planes.entries()) {
      const rows = at === 0 ? height : Math.ceil(height / 2);
      const plane = this.bytes.subarray(offset, offset + stride * rows);
      gl.activeTexture(gl.TEXTURE0 + at);
      gl.texImage2D(gl.TEXTURE_2D, 0, gl.LUMINANCE, stride, rows, 0, gl.LUMINANCE, gl.UNSIGNED_BYTE, plane);
    }
  }
}

function programOf(gl: WebGLRenderingContext): WebGLProgram {
  const program = gl.createProgram();
  for (const [type, source] of [
    [gl.VERTEX_SHADER, VERTEX],
    [gl.FRAGMENT_SHADER, FRAGMENT],
  ] as const) {
    const shader = gl.createShader(type) as WebGLShader;
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  // biome-ignore lint/correctness/useHookAtTopLevel: it is no hook.
  gl.useProgram(program);
  return program;
}

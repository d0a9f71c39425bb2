/**
 * Plays a video whose left half is its picture over black, and whose right half tells how opaque that is, from black to
 * white. The graphics processor joins the two, so that a frame costs the page next to nothing.
 */
import type { VapPlaybackEventType } from '../channels/vap-player';

export interface AlphaVideoOptions {
  readonly address: string;
  readonly loop: boolean;
  readonly mute: boolean;
  readonly tell: (
    type: VapPlaybackEventType,
    failure?: { readonly code?: number; readonly message: string },
  ) => void;
}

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
  varying vec2 at;
  void main() {
    // The coding leaves a little grey where there is nothing.
    float opacity = clamp(texture2D(film, vec2(at.x + 0.5, at.y)).g * 1.06 - 0.03, 0.0, 1.0);
    gl_FragColor = vec4(min(texture2D(film, at).rgb, opacity), opacity);
  }`;

export class AlphaVideo {
  private readonly video = document.createElement('video');
  private readonly canvas = document.createElement('canvas');
  private readonly gl: WebGLRenderingContext;
  private hasStarted = false;

  /** Fails where there is no graphics processor, nor anything in its place. */
  constructor(
    view: HTMLElement,
    private readonly options: AlphaVideoOptions,
  ) {
    const { address, loop, mute, tell } = options;
    const gl = this.canvas.getContext('webgl', { antialias: false, depth: false });
    if (!gl) throw new Error('WebGL is not available');
    this.gl = gl;
    prepare(gl);
    Object.assign(this.canvas.style, { position: 'absolute', width: '100%', height: '100%' });
    view.append(this.canvas);

    const { video } = this;
    Object.assign(video, { crossOrigin: 'anonymous', playsInline: true, loop, muted: mute });
    video.onloadedmetadata = () => {
      this.canvas.width = video.videoWidth / 2;
      this.canvas.height = video.videoHeight;
      gl.viewport(0, 0, this.canvas.width, this.canvas.height);
      tell('configReady');
    };
    video.onended = () => tell('complete');
    video.onerror = () => tell('failed', video.error ?? undefined);
    video.requestVideoFrameCallback(this.draw);
    video.src = address;
    void this.start();
  }

  set isMuted(muted: boolean) {
    this.video.muted = muted;
  }

  set isHidden(hidden: boolean) {
    this.canvas.style.visibility = hidden ? 'hidden' : '';
  }

  dispose(): void {
    const { video } = this;
    video.onerror = null;
    video.pause();
    video.removeAttribute('src');
    video.load();
    this.canvas.remove();
    URL.revokeObjectURL(this.options.address);
    // A page has only so many contexts, and those that it forgot count for a long time.
    this.gl.getExtension('WEBGL_lose_context')?.loseContext();
  }

  private async start(): Promise<void> {
    const { video } = this;
    try {
      await video.play();
    } catch (error) {
      const { name, message } = error as Error;
      // Before the first touch a browser plays no sound. The film is worth seeing without.
      if (name === 'NotAllowedError' && !video.muted) {
        video.muted = true;
        await this.start();
      } else if (name !== 'AbortError') this.options.tell('failed', { message });
    }
  }

  private readonly draw = () => {
    const { gl, video } = this;
    video.requestVideoFrameCallback(this.draw);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, video);
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
    if (this.hasStarted) return;
    this.hasStarted = true;
    this.options.tell('started');
  };
}

function prepare(gl: WebGLRenderingContext): void {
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

  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW);
  const corner = gl.getAttribLocation(program, 'corner');
  gl.enableVertexAttribArray(corner);
  gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0);

  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T])
    gl.texParameteri(gl.TEXTURE_2D, side, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
}

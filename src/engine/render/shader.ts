import { GlProgram, type GlShaderSystem, Shader, UniformGroup } from "pixi.js";

const vertex = /* glsl */ `#version 300 es
in vec2 aPosition;
in vec2 aPoint;
in vec4 aColor;
in vec4 aLook;

uniform vec4 uView;

out vec2 vPoint;
out vec4 vColor;
out vec3 vLook;
flat out float vSheet;

void main() {
  gl_Position = vec4(aPosition * uView.xy + uView.zw, 0.0, 1.0);
  vPoint = aPoint;
  vColor = vec4(aColor.rgb * aColor.a, aColor.a);
  vLook = aLook.yzw;
  vSheet = floor(aLook.x * 255.0 + 0.5);
}`;

function fragment(sheets: number): string {
  const choice = Array.from({ length: sheets }, (_, i) => {
    const test = i < sheets - 1 ? `if (vSheet < ${i}.5) ` : "";
    return `${i > 0 ? "  else " : "  "}${test}texel = texture(uSheets[${i}], vPoint);`;
  });
  return /* glsl */ `#version 300 es
in vec2 vPoint;
in vec4 vColor;
in vec3 vLook;
flat in float vSheet;

uniform sampler2D uSheets[${sheets}];

out vec4 color;

void main() {
  vec4 texel;
${choice.join("\n")}
  vec4 tinted = texel * vColor;
  float grey = dot(tinted.rgb, vec3(0.299, 0.587, 0.114));
  tinted.rgb = mix(tinted.rgb, vec3(grey), vLook.x);
  tinted.rgb = mix(tinted.rgb, vec3(tinted.a), vLook.y);
  color = vec4(tinted.rgb, tinted.a * (1.0 - vLook.z));
}`;
}

/** The one shader of the game: tint, grey, white flash and additive blending are values of the vertices. */
export class QuadShader {
  readonly shader: Shader;
  /** Scale and offset from the world to the clip space of the present camera. */
  readonly view = new Float32Array(4);
  private readonly uniforms: UniformGroup;
  private readonly places: UniformGroup;

  constructor(sheets: number) {
    this.uniforms = new UniformGroup({ uView: { value: this.view, type: "vec4<f32>" } });
    this.places = new UniformGroup(
      { uSheets: { value: Int32Array.from({ length: sheets }, (_, i) => i), type: "i32", size: sheets } },
      { isStatic: true },
    );
    this.shader = new Shader({
      glProgram: GlProgram.from({ name: "quads", vertex, fragment: fragment(sheets) }),
      resources: { view: this.uniforms, places: this.places },
    });
  }

  /** Hot. Sends the uniforms by hand, since PixiJS allocates while it searches a shader for its resources. */
  bind(shaders: GlShaderSystem): void {
    shaders.bind(this.shader, true);
    shaders.updateUniformGroup(this.uniforms);
    shaders.updateUniformGroup(this.places);
  }
}

// Softens the steps along edges of a finished picture: every pixel takes a little from its neighbours, and from those along
// the edge that runs through it. Reads single pixels only, which costs half as much as a look between them.
// OVERLAY lays another picture over it, whose colours are multiplied by their alpha; with PLAIN nothing is softened, only enlarged.
#include "mesh.glsl"

#ifdef VERTEX
void main() {
  gl_Position = vec4(meshPosition, 1.0);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
out vec4 color;

#ifdef OVERLAY
uniform sampler2D _Overlay;
#endif

#ifdef PLAIN
vec3 picture() {
  return texture(_MainTex, gl_FragCoord.xy / vec2(textureSize(_Overlay, 0))).rgb;
}
#else
vec3 picture() {
  ivec2 last = textureSize(_MainTex, 0) - 1;
  ivec2 at = clamp(ivec2(gl_FragCoord.xy), ivec2(1), last - 1);
  vec3 middle = texelFetch(_MainTex, at, 0).rgb;
  vec3 above = texelFetch(_MainTex, at + ivec2(0, 1), 0).rgb;
  vec3 below = texelFetch(_MainTex, at - ivec2(0, 1), 0).rgb;
  vec3 right = texelFetch(_MainTex, at + ivec2(1, 0), 0).rgb;
  vec3 left = texelFetch(_MainTex, at - ivec2(1, 0), 0).rgb;
  vec3 around = above + below + left + right;

  // Green is most of what the eye takes for brightness. Flat parts have no direction and stay as they are.
  vec2 along = vec2(below.g - above.g, left.g - right.g);
  float least = max(around.g * 0.03125, 0.0078125);
  float lesser = min(abs(along.x), abs(along.y));
  float slanted = lesser / (max(abs(along.x), abs(along.y)) + least);

  // The more level or upright an edge is, the longer are its steps, and the farther apart the pixels that hide them.
  ivec2 far = ivec2(round(clamp(along * (0.5 / (lesser + least)), vec2(-4.0), vec2(4.0))));
  vec3 ends = texelFetch(_MainTex, clamp(at - far, ivec2(0), last), 0).rgb + texelFetch(_MainTex, clamp(at + far, ivec2(0), last), 0).rgb;
  float share = 0.16 + 0.36 * slanted;
  return middle * (0.76 - share) + around * (share * 0.25) + ends * 0.12;
}
#endif

void main() {
  color = vec4(picture(), 1.0);
#ifdef OVERLAY
  vec4 above = texelFetch(_Overlay, ivec2(gl_FragCoord.xy), 0);
  color.rgb = color.rgb * (1.0 - above.a) + above.rgb;
#endif
}
#endif

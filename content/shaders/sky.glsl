// Covers what nothing else has covered with the gradient of the sky.
#include "mesh.glsl"
#include "lighting.glsl"

#ifdef VERTEX
uniform mat4 _ToWorldDirection;
out vec3 direction;

void main() {
  gl_Position = vec4(meshPosition, 1.0);
  direction = (_ToWorldDirection * vec4(meshPosition.xy, 1.0, 0.0)).xyz;
}
#endif

#ifdef FRAGMENT
in vec3 direction;
out vec4 color;

void main() {
  float h = normalize(direction).y;
  vec3 c = mix(frame.fogColor.rgb, frame.skyLow.rgb, smoothstep(0.0, 0.06, h));
  c = mix(c, frame.skyMiddle.rgb, smoothstep(0.06, 0.20, h));
  color = vec4(shown(mix(c, frame.skyTop.rgb, smoothstep(0.20, 0.56, h))), 1.0);
}
#endif

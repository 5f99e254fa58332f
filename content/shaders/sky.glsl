// Covers what nothing else has covered with the gradient of the sky. Keyword STARS: a clear night.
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

#ifdef STARS
// Some cells of a grid round the eye hold a star, each at its own place. Those that the sky passes near to are seen.
float stars(vec3 towards) {
  vec3 place = towards * 55.0;
  vec3 cell = floor(place);
  vec3 random = fract(sin(vec3(dot(cell, vec3(12.9, 78.2, 37.7)), dot(cell, vec3(39.3, 11.1, 83.1)), dot(cell, vec3(73.1, 52.2, 9.1)))) * 4375.5);
  return step(0.6, random.x) * smoothstep(0.16, 0.04, distance(place, cell + 0.2 + 0.6 * random));
}
#endif

void main() {
  float h = normalize(direction).y;
  vec3 c = mix(frame.fogColor.rgb, frame.skyLow.rgb, smoothstep(0.0, 0.06, h));
  c = mix(c, frame.skyMiddle.rgb, smoothstep(0.06, 0.20, h));
  c = mix(c, frame.skyTop.rgb, smoothstep(0.20, 0.56, h));
#ifdef STARS
  c += stars(normalize(direction)) * smoothstep(0.05, 0.3, h);
#endif
  color = vec4(shown(c), 1.0);
}
#endif

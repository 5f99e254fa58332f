// Copies of a small mesh that fly through the air.
// Keywords: LIT for solid ones in the sun; ROUND for discs that fade towards their edge;
// FLASH for jagged stars with a white middle;
// DUST for those that have the light of the ground; PAINTED for meshes with colours of their own.
#include "lighting.glsl"

#ifdef VERTEX
layout(location = 0) in vec3 meshPosition;
layout(location = 1) in vec3 meshNormal;
#ifdef PAINTED
layout(location = 2) in vec4 meshColor;      // sRGB
#else
const vec4 meshColor = vec4(1.0);
#endif
layout(location = 3) in vec2 meshUv;
layout(location = 11) in vec3 center;
layout(location = 12) in vec3 right;
layout(location = 13) in vec3 up;
layout(location = 14) in vec4 tint;          // sRGB

out vec3 position;
out vec4 albedo;
out vec2 uv;
#ifdef LIT
out vec3 normal;
#endif

void main() {
  vec3 depth = cross(right, up) * inversesqrt(max(dot(up, up), 1e-9));
  position = center + right * meshPosition.x + up * meshPosition.y + depth * meshPosition.z;
  gl_Position = frame.viewProjection * vec4(position, 1.0);
#ifdef ROUND
  // Measured nearer to the eye by its own size, so that the ground doesn't cut a cloud with a hard edge.
  vec3 toEye = frame.cameraPosition.xyz - position;
  vec4 nearer = frame.viewProjection * vec4(position + toEye * min(0.9, length(up) / length(toEye)), 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#endif
  albedo = vec4(toLinear(tint.rgb * meshColor.rgb), tint.a);
#ifdef DUST
  albedo.rgb = matte(albedo.rgb, vec3(0.0, 1.0, 0.0), 1.0, 1.0);
#endif
  uv = meshUv;
#ifdef LIT
  normal = normalize(right * meshNormal.x + up * meshNormal.y + depth * meshNormal.z);
  // Both sides of a leaf are seen; the one towards the eye counts.
  normal *= sign(dot(normal, frame.cameraPosition.xyz - position));
#endif
}
#endif

#ifdef FRAGMENT
in vec3 position;
in vec4 albedo;
in vec2 uv;
#ifdef LIT
in vec3 normal;
#endif
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif
out vec4 color;

void main() {
  vec4 base = albedo;
#ifdef HAS_BaseMap
  vec4 picture = texture(_BaseMap, uv);
  base *= vec4(toLinear(picture.rgb), picture.a);
#endif
#ifdef ROUND
  vec2 aside = uv * 2.0 - 1.0;
  float inside = max(0.0, 1.0 - dot(aside, aside));
  base.a *= inside * inside;
#endif
#ifdef FLASH
  vec2 aside = uv * 2.0 - 1.0;
  float ray = abs(fract(atan(aside.y, aside.x) * (11.0 / 6.2831853)) - 0.5) * 2.0;
  float inside = 1.0 - length(aside) * mix(1.6, 1.0, ray * ray);
  base.rgb = mix(base.rgb, vec3(1.6), smoothstep(0.15, 0.7, inside));
  base.a *= smoothstep(0.0, 0.08, inside);
#endif
#ifdef LIT
  base.rgb = matte(base.rgb, normalize(normal), 1.0, 1.0);
#endif
  color = finish(base.rgb, position, base.a);
}
#endif

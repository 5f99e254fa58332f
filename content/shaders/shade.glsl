// The shadow of a stand-in on a surface that is painted already: how much darker its pixels get.
#ifndef SHADOWS
#define SHADOWS
#endif
#include "mesh.glsl"
#include "lighting.glsl"
#include "shadows.glsl"

#ifdef VERTEX
out vec4 place;
out vec3 shade;

void main() {
  vec3 position = objectToWorld(meshPosition);
  vec3 normal = normalToWorld(meshNormal);
  gl_Position = frame.viewProjection * vec4(position, 1.0);
  // Other shaders may have placed the surface a little nearer.
  gl_Position.z -= 0.0002;
  place = shadowPlace(position, normal);
  // As for something of a medium tone. The exact one makes no difference to be seen.
  shade = shown(matte(vec3(0.5), normal, 1.0 - frame.toSun.w, 1.0)) / shown(matte(vec3(0.5), normal, 1.0, 1.0));
}
#endif

#ifdef FRAGMENT
in vec4 place;
in vec3 shade;
out vec4 color;

void main() {
  color = vec4(mix(shade, vec3(1.0), sunlight(place)), 1.0);
}
#endif

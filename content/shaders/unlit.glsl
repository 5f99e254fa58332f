// Painted light, for mountains, clouds and lamps. Keyword FOGGED lets haze cover it.
#include "mesh.glsl"
#include "lighting.glsl"

#ifdef VERTEX
uniform vec4 _BaseColor = vec4(1.0);
out vec3 position;
out vec4 paint;

void main() {
  position = objectToWorld(meshPosition);
  gl_Position = frame.viewProjection * vec4(position, 1.0);
  paint = vec4(toLinear(meshColor.rgb) * _BaseColor.rgb, _BaseColor.a);
}
#endif

#ifdef FRAGMENT
in vec3 position;
in vec4 paint;
out vec4 color;

void main() {
#ifdef FOGGED
  color = finish(paint.rgb, position, paint.a);
#else
  color = vec4(shown(paint.rgb), paint.a);
#endif
}
#endif

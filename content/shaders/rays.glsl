// What stands behind a thing that is to be celebrated: a sky of dusk, turning rays of light and a glow in their middle. Its mesh
// is a disc in the plane of x and y, half a picture's height in radius 1, with white vertices in the rays and black ones between.
#include "mesh.glsl"
#include "lighting.glsl"

#ifdef VERTEX
uniform float _Reach = 0.6;      // of the glow
out vec3 paint;                  // how high in the picture, how much ray, how much glow

void main() {
  gl_Position = frame.viewProjection * vec4(objectToWorld(meshPosition), 1.0);
  float away = length(meshPosition.xy);
  float ray = max(0.0, 1.0 - away * 0.6);
  float glow = max(0.0, 1.0 - away / _Reach);
  paint = vec3(gl_Position.y / gl_Position.w, meshColor.r * ray * ray, glow * (2.0 - glow) * 0.9);
}
#endif

#ifdef FRAGMENT
uniform vec4 _Top;
uniform vec4 _Middle;
uniform vec4 _Bottom;
uniform vec4 _Rays;
uniform vec4 _Glow;
in vec3 paint;
out vec4 color;

void main() {
  vec3 dusk = mix(_Middle.rgb, paint.x > 0.0 ? _Top.rgb : _Bottom.rgb, smoothstep(0.0, 1.0, abs(paint.x)));
  vec3 lit = mix(dusk, _Rays.rgb, _Rays.a * paint.y);
  color = vec4(mix(lit, _Glow.rgb, _Glow.a * paint.z), 1.0);
}
#endif

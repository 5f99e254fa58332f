// Trails: a flat colour that fades towards both sides. With STAIN it is a factor on what lies below.
#include "lighting.glsl"

#ifdef VERTEX
layout(location = 0) in vec3 vertexPosition;
layout(location = 2) in vec4 tint;           // sRGB
layout(location = 3) in vec2 vertexUv;       // x across, y along
out vec3 position;
out vec4 albedo;
out float across;

void main() {
  position = vertexPosition;
  gl_Position = frame.viewProjection * vec4(position, 1.0);
  // Far ground is drawn coarsely and may rise above a mark on it; measured a little nearer to the eye, the mark stays visible.
  vec4 nearer = frame.viewProjection * vec4(mix(position, frame.cameraPosition.xyz, 0.01), 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#ifdef STAIN
  albedo = tint;
#else
  albedo = vec4(toLinear(tint.rgb), tint.a);
#endif
  across = vertexUv.x * 2.0 - 1.0;
}
#endif

#ifdef FRAGMENT
in vec3 position;
in vec4 albedo;
in float across;
out vec4 color;

void main() {
  float side = across * across;
  float alpha = albedo.a * (1.0 - side * side);
#ifdef STAIN
  // Haze hides it as it hides the ground.
  color = vec4(mix(vec3(1.0), albedo.rgb, alpha * (1.0 - fogAt(distance(position, frame.cameraPosition.xyz)))), 1.0);
#else
  color = finish(albedo.rgb, position, alpha);
#endif
}
#endif

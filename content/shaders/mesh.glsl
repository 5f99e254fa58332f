// The inputs that every mesh fills, and where its object stands.
#include "frame.glsl"

#ifdef VERTEX
layout(location = 0) in vec3 meshPosition;
layout(location = 1) in vec3 meshNormal;
layout(location = 2) in vec4 meshColor;      // sRGB; alpha: baked occlusion
layout(location = 3) in vec2 meshUv;

#if defined(PLANT) || defined(SWAYS)
#include "bending.glsl"
#endif

#ifdef PLANT
#include "plant.glsl"
#else
layout(location = 11) in vec4 objectRow0;
layout(location = 12) in vec4 objectRow1;
layout(location = 13) in vec4 objectRow2;

vec3 objectToWorld(vec3 position) {
  vec4 p = vec4(position, 1.0);
  return vec3(dot(objectRow0, p), dot(objectRow1, p), dot(objectRow2, p));
}

// Cofactors instead of the matrix itself, so that normals stay right on stretched objects.
vec3 normalToWorld(vec3 normal) {
  return normalize(vec3(
    dot(cross(objectRow1.xyz, objectRow2.xyz), normal),
    dot(cross(objectRow2.xyz, objectRow0.xyz), normal),
    dot(cross(objectRow0.xyz, objectRow1.xyz), normal)));
}
#endif
#endif

#if defined(DISSOLVING) || defined(FADING)
#ifdef VERTEX
layout(location = 14) in float objectShare;
flat out float share;
void dissolveVertex() { share = objectShare; }
#endif
#ifdef FRAGMENT
flat in float share;
#endif
#else
void dissolveVertex() {}
#endif

#ifdef FRAGMENT
// Between two levels of detail each shows a part of the pixels, and together all of them.
#ifdef DISSOLVING
void dissolve() {
  uvec2 p = uvec2(gl_FragCoord.xy);
  uint x = p.x ^ p.y;
  uint order = (x & 1u) << 3 | (p.y & 1u) << 2 | (x & 2u) | (p.y & 2u) >> 1;
  float place = (float(order) + 0.5) / 16.0;
  if (share >= 0.0 ? place > share : place < 1.0 + share) discard;
}
#else
void dissolve() {}
#endif

// Between the camera and what it must show. Large things, and those that are driven on, fade only where they cover that; and all of them
// before the view would cut them open.
#ifdef FADING
float opacity() {
  float away = 1.0 / gl_FragCoord.w;
  vec2 aside = (gl_FragCoord.xy - frame.subject.xy) / frame.subject.z;
  // Less room below, where the rail is that it rides on.
  aside.y = max(aside.y, -2.0 * aside.y);
  float covers = 1.0 - smoothstep(0.6, 1.0, length(aside));
  float before = 1.0 - smoothstep(frame.subject.w - 0.4, frame.subject.w, away);
  return min(share, 1.0 - 0.8 * covers * before) * smoothstep(0.5, 2.0, away);
}
#else
float opacity() { return 1.0; }
#endif
#endif

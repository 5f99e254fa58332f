// Tufts of grass. One mesh holds the blades of a tuft, one instance places it. Blades turn to the camera and widen
// with distance, so that a meadow stays closed with few of them; far ones take the colour of the ground.
// Mesh: position = foot of the blade (x, z) and how far up it this corner is (y, 0 to 1);
// normal = lean (x, z) and length (y) of the blade; uv = side (-1 to 1, narrower towards the tip) and tone (0 to 1).
// Heads, such as ears and blossoms, are strips of their own with a tone from 1 to 2, and hearts of blossoms from 2 to 3. They turn
// their whole face to the camera: y is 1 and the metres above the tip of the stalk, and their sides are in metres too.
// Corners lie close together, so that one look at the shadow map is soft enough.
#undef SOFT_SHADOWS
#include "lighting.glsl"
#include "shadows.glsl"
#include "greens.glsl"

#ifdef VERTEX
#include "bending.glsl"

layout(location = 0) in vec3 meshPosition;
layout(location = 1) in vec3 meshNormal;
layout(location = 3) in vec2 meshUv;
layout(location = 11) in vec4 tuft;          // where it stands, and how high it grows in metres
layout(location = 12) in vec4 tuftGround;    // colour of the ground there; alpha: 1 uncut, 0 mown, between them it grows back
layout(location = 13) in vec4 tuftSlope;     // x and z of the ground's normal; direction in which the tuft is turned

uniform float _BladeWidth = 0.05;
uniform float _Reach = 80.0;                 // metres at which the last blades are gone
uniform float _FineReach = 12.0;             // and at which all have become straight triangles
uniform vec3 _Head = vec3(1.0);              // colours of the heads, half of them each
uniform vec3 _OtherHead = vec3(1.0);
uniform vec3 _Heart = vec3(1.0);

out vec3 color0;

void main() {
  float head = step(1.0, meshUv.y);
  float heart = step(2.0, meshUv.y);
  float tone = meshUv.y - head - heart;
  float up = mix(meshPosition.y, 1.0, head);
  vec3 ground = vec3(tuftSlope.x, sqrt(1.0 - dot(tuftSlope.xy, tuftSlope.xy)), tuftSlope.y);
  mat2 turn = mat2(tuftSlope.zw, -tuftSlope.w, tuftSlope.z);
  // Short tufts are narrow too: beside the road, and while they appear.
  vec2 place = turn * meshPosition.xz * mix(1.0, min(1.0, tuft.w * 3.5), tuftGround.a);
  vec3 foot = tuft.xyz + vec3(place.x, -dot(ground.xz, place) / ground.y, place.y);
  vec2 fromEye = foot.xz - frame.cameraPosition.xz;
  float away = length(fromEye);
  float straight = smoothstep(0.6, 1.0, away / _FineReach);

  vec2 lean = turn * meshNormal.xz * 0.55 + windAt(foot);
  vec3 bend = trampled(foot, up, straight);

  vec2 side = vec2(fromEye.y, -fromEye.x) / max(away, 0.01);
  side = normalize(side + meshNormal.zx * vec2(0.9, -0.9));
  float height = tuft.w * meshNormal.y;
  vec3 position = foot;
  position.xz += (lean * mix(up * up, up, straight) + bend.xz) * height;
  position.y += height * (up - bend.y) * (1.0 - up * 0.18) - 0.02;
  if (head > 0.0) {
    float size = tuftGround.a * min(1.0, tuft.w * 3.5) * max(1.0, away / 22.0);
    vec3 view = normalize(position - frame.cameraPosition.xyz);
    vec3 rise = vec3(-view.xz * view.y / max(length(view.xz), 0.01), length(view.xz)).xzy;
    position += (rise * (meshPosition.y - 1.0) + vec3(side.x, 0.0, side.y) * meshUv.x) * size - view * (0.03 * heart);
  } else {
    float width = _BladeWidth * (0.4 + 0.25 * tone) * max(1.0, away / 11.0);
    position.xz += side * (width * mix(meshUv.x, sign(meshUv.x) * (1.0 - up), straight));
  }

  gl_Position = frame.viewProjection * vec4(position, 1.0);
#ifndef SHADOW_PASS
  // Evenly from root to tip, so that blades of one triangle and of many look the same.
  vec3 land = toLinear(tuftGround.rgb);
  float far = smoothstep(0.0, 1.0, away / _Reach);
  vec3 uncut = mix(land * (0.58 + 0.5 * far), tipOf(land), up) * (0.76 + 0.50 * tone);
  // A head is flat. Darker at its foot and on one side, it looks round.
  float relief = mix(0.72, 1.12, smoothstep(-0.05, 0.15, meshPosition.y - 1.0)) + 0.14 * sign(meshUv.x);
  uncut = mix(uncut, mix(mix(_Head, _OtherHead, step(0.5, tone)) * (0.8 + 0.4 * fract(tone * 7.0)) * relief, _Heart, heart), head);
  vec3 color = mix(lawnOf(land) * (0.7 + 0.45 * up), uncut, tuftGround.a);
  color = mix(color, land * (0.95 + 0.25 * up), far);

  vec3 normal = normalize(ground + vec3(lean.x + bend.x, 0.0, lean.y + bend.z) * 0.3);
  color0 = finish(matte(color, normal, sunlight(shadowPlace(position, normal)), 1.0), position, 1.0).rgb;
#endif
}
#endif

#ifdef FRAGMENT
in vec3 color0;
out vec4 color;

void main() {
#ifndef SHADOW_PASS
  color = vec4(color0, 1.0);
#endif
}
#endif

// Tufts of grass. One mesh holds the blades of a tuft, one instance places it. Blades turn to the camera and widen
// with distance, so that a meadow stays closed with few of them; far ones take the colour of the ground.
// Mesh: position = foot of the blade (x, z) and how far up it this corner is (y, 0 to 1);
// normal = lean (x, z) and length (y) of the blade; uv = side (-1 to 1, narrower towards the tip) and tone (0 to 1).
// Corners lie close together, so that one look at the shadow map is soft enough.
#undef SOFT_SHADOWS
#include "lighting.glsl"

#ifdef VERTEX
layout(location = 0) in vec3 meshPosition;
layout(location = 1) in vec3 meshNormal;
layout(location = 3) in vec2 meshUv;
layout(location = 11) in vec4 tuft;          // where it stands, and how high it grows in metres
layout(location = 12) in vec4 tuftGround;    // colour of the ground there; alpha: 1 uncut, 0 mown
layout(location = 13) in vec4 tuftSlope;     // x and z of the ground's normal; direction in which the tuft is turned

uniform vec4 _RootColor = vec4(0.028, 0.275, 0.027, 1.0);
uniform vec4 _BladeColor = vec4(0.133, 0.565, 0.037, 1.0);
uniform vec4 _TipColor = vec4(0.456, 0.823, 0.069, 1.0);
uniform vec4 _LawnColor = vec4(0.376, 0.767, 0.084, 1.0);
uniform float _BladeWidth = 0.05;
uniform vec4 _Wind = vec4(0.35, 0.25, 1.3, 0.2);        // direction, speed, size of gusts
uniform vec4 _BendPosition = vec4(0.0, -1000.0, 0.0, 1.0);   // whatever pushes blades aside, and how far
out vec3 color0;

void main() {
  float up = meshPosition.y;
  vec3 ground = vec3(tuftSlope.x, sqrt(1.0 - dot(tuftSlope.xy, tuftSlope.xy)), tuftSlope.y);
  mat2 turn = mat2(tuftSlope.zw, -tuftSlope.w, tuftSlope.z);
  vec2 aside0 = turn * meshPosition.xz;
  vec3 foot = tuft.xyz + vec3(aside0.x, -dot(ground.xz, aside0) / ground.y, aside0.y);
  vec2 fromEye = foot.xz - frame.cameraPosition.xz;
  float away = length(fromEye);
  float height = tuft.w * meshNormal.y;

  float gust = sin((foot.x + foot.z) * _Wind.w + frame.cameraPosition.w * _Wind.z) * 0.5 + 0.5;
  vec2 lean = turn * meshNormal.xz * 0.55 + _Wind.xy * (0.4 + gust);
  vec2 aside = foot.xz - _BendPosition.xz;
  float push = max(0.0, 1.0 - dot(aside, aside) / (_BendPosition.w * _BendPosition.w)) * step(abs(foot.y - _BendPosition.y), 1.0);
  lean += aside * (push * 3.0 / _BendPosition.w);

  vec2 side = vec2(fromEye.y, -fromEye.x) / max(away, 0.01);
  side = normalize(side + meshNormal.zx * vec2(0.9, -0.9));
  float wide = _BladeWidth * (0.8 + 0.5 * meshUv.y) * max(1.0, away / 11.0) * meshUv.x * 0.5;
  vec3 position = foot;
  position.xz += lean * (height * pow(up, 1.8)) + side * wide;
  position.y += height * up * (1.0 - up * (0.18 + push * 0.6)) - 0.02;

  float tone0 = 0.80 + 0.40 * meshUv.y;
  vec3 root = toLinear(tuftGround.rgb) * 0.72;
  vec3 base = up < 0.55 ? mix(root, _BladeColor.rgb, up / 0.55) : mix(_BladeColor.rgb, _TipColor.rgb, (up - 0.55) / 0.45);
  base = mix(_LawnColor.rgb * (0.86 + 0.26 * up), base * tone0, tuftGround.a);
  base = mix(base, toLinear(tuftGround.rgb) * (0.92 + 0.22 * up), 0.65 * smoothstep(25.0, 95.0, away));

  vec3 normal = normalize(ground + vec3(lean.x, 0.0, lean.y) * 0.3);
  color0 = finish(matte(base, normal, sunlight(position, normal), 1.0), position, 1.0).rgb;
  gl_Position = frame.viewProjection * vec4(position, 1.0);
}
#endif

#ifdef FRAGMENT
in vec3 color0;
out vec4 color;

void main() {
  color = vec4(color0, 1.0);
}
#endif

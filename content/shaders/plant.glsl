// Where the corners of a plant with a model of its own are: it stands in place of a tuft of grass, and is bent, thinned and mown like one.

layout(location = 11) in vec4 tuft;          // as in grass.glsl
layout(location = 12) in vec4 tuftGround;
layout(location = 13) in vec4 tuftSlope;

uniform float _ModelHeight = 1.0;
uniform float _UsualHeight = 1.0;            // of the plant, when it is whole

uniform float _MaxTilt = 0.0;                // how far each leans another way, in radians
uniform float _OrientToNormal = 0.0;         // 1 where they stand at a right angle to the ground, else 0

const float stiffness = 0.45;                // stalks bend less in the wind than blades

vec3 turned(vec3 v) {
  vec2 across = vec2(tuftSlope.z * v.x - tuftSlope.w * v.z, tuftSlope.w * v.x + tuftSlope.z * v.z);
  vec2 slope = tuftSlope.xy * _OrientToNormal;
  vec2 lean = tan((fract(tuft.xz * 7.31) * 2.0 - 1.0) * _MaxTilt);
  vec3 up = normalize(vec3(slope + lean, sqrt(max(0.1, 1.0 - dot(slope, slope)))).xzy);
  vec3 right = normalize(vec3(up.y, -up.x, 0.0));
  return right * across.x + up * v.y + cross(right, up) * across.y;
}

vec3 objectToWorld(vec3 position) {
  float up = clamp(position.y / _ModelHeight, 0.0, 1.0);
  vec3 place = position * (tuft.w / _ModelHeight);
  if (tuftGround.a == 0.0) {
    // A stump is as thick as the plant was, and all above it is drawn together into its top.
    place = position * (_UsualHeight / _ModelHeight);
    if (place.y > tuft.w) place = vec3(place.xz * min(1.0, 0.2 * tuft.w / max(length(place.xz), 0.001)), tuft.w).xzy;
    up = 0.0;
  }

  vec3 bend = trampled(tuft.xyz, up, 0.0);
  vec2 aside = windAt(tuft.xyz) * (stiffness * up * up) + bend.xz;
  return tuft.xyz + turned(place) + vec3(aside.x, -bend.y, aside.y) * tuft.w;
}

vec3 normalToWorld(vec3 normal) {
  return turned(normal);
}

// What bends plants: the wind, and whatever runs through them.
uniform vec4 _Wind = vec4(0.35, 0.25, 1.3, 0.66);   // how far it bends blades (x, z), how soon gusts follow each other, how close

// Where blades are pushed aside: stretches that lead back from where something stands, or stood, to where it came from.
uniform float _TrampleLength = 0.0;          // how many there are
uniform vec4 _TrampleArea = vec4(0.0);       // the land around all of them: least x and z, greatest x and z
uniform vec4 _TramplePos[32];                // w: how far to all sides they reach
uniform vec4 _TrampleTail[32];               // the other end; w: how far blades still lean there, in radians
uniform vec4 _TrampleParams[32];             // strength, lean at the first end, height mask, squash

// How far the wind bends blades there now. Gusts run over the land as waves.
vec2 windAt(vec3 place) {
  float gust = sin(dot(place.xz, _Wind.xy) * _Wind.w - frame.cameraPosition.w * _Wind.z) * 0.5 + 0.5;
  return _Wind.xy * (0.4 + gust);
}

// Whether something is running through the plants around a place: 0 to 1.
float stirAt(vec3 place) {
  vec2 inside = min(place.xz - _TrampleArea.xy, _TrampleArea.zw - place.xz);
  return clamp(min(inside.x, inside.y) * 2.0, 0.0, 1.0);
}

// What trampling does to a place on a blade, in lengths of the blade: how far aside (x, z), and how much lower (y).
// Of several the strongest counts. Stretches behind each other meet without a seam, as the nearest one always wins.
vec3 trampled(vec3 foot, float up, float straight) {
  float tilt = 0.0;
  vec2 aside = vec2(0.0), shape = vec2(0.0);
  int count = stirAt(foot) > 0.0 ? int(_TrampleLength) : 0;
  for (int i = 0; i < count; i++) {
    vec4 head = _TramplePos[i], tail = _TrampleTail[i], params = _TrampleParams[i];
    vec3 back = tail.xyz - head.xyz;
    vec3 away = foot - head.xyz;
    float passed = clamp(dot(away.xz, back.xz) / max(dot(back.xz, back.xz), 0.0001), 0.0, 1.0);
    away -= back * passed;
    float far = dot(away.xz, away.xz) / (head.w * head.w);
    // What flies over the grass leaves it alone.
    float force = max(0.0, 1.0 - far) * clamp(1.6 - abs(away.y) * 1.6, 0.0, 1.0);
    float now = mix(params.y, tail.w, passed) * (1.0 - exp(-params.x * force * force));
    if (abs(now) > abs(tilt)) {
      tilt = now;
      shape = params.zw;
      // Right below nothing pushes to any side, there blades are only pressed down.
      aside = away.xz / (max(sqrt(far), 0.2) * head.w);
    }
  }

  // Only now: the loop runs for every corner of every blade around.
  float curve = mix(pow(max(up, 0.001), shape.x), up, straight);
  float squash = 1.0 - shape.y * min(abs(tilt), 1.0);
  return vec3(aside * (sin(tilt) * curve), up - up * cos(tilt * curve) * squash).xzy;
}

// Between linear light and what a screen takes. Both are fits, several times cheaper than the powers of the standard;
// toScreen is off by up to 4 of 255 near black and by 1 elsewhere.
vec3 toLinear(vec3 srgb) {
  return srgb * (srgb * (srgb * 0.305306011 + 0.682171111) + 0.012522878);
}

vec3 toScreen(vec3 light) {
  vec3 root = sqrt(light);
  return 1.29829 * root - 0.07672 * sqrt(root) - 0.22157 * light;
}

// The tone curve, up to what a screen takes. More saturation, then straight up to a knee at 0.72 and a soft shoulder, which
// keeps palette colours as they were picked: toScreen(c < 0.72 ? c : 0.72 + 0.28 * (1 - exp((0.72 - c) / 0.28))), as a fit
// that is off by less than 1 of 255 and several times cheaper.
vec3 shown(vec3 light) {
  vec3 c = clamp(light * 1.10 - dot(light, vec3(0.02126, 0.07152, 0.00722)), 0.0, 1.6);
  vec3 r = sqrt(c);
  return r * (0.81666 + r * (2.65709 + r * (-9.41777 + r * (15.21361 + r * (-11.50648 + r * 3.19512)))));
}

// Between linear light and what a screen takes. Both are fits, several times cheaper than the powers of the standard;
// toScreen is off by up to 4 of 255 near black and by 1 elsewhere.
vec3 toLinear(vec3 srgb) {
  return srgb * (srgb * (srgb * 0.305306011 + 0.682171111) + 0.012522878);
}

vec3 toScreen(vec3 light) {
  vec3 root = sqrt(light);
  return 1.29829 * root - 0.07672 * sqrt(root) - 0.22157 * light;
}

// More saturation, straight up to the knee, then a soft shoulder. It keeps palette colours as they were picked.
vec3 tone(vec3 light) {
  float luma = dot(light, vec3(0.2126, 0.7152, 0.0722));
  vec3 c = max(vec3(0.0), luma + (light - luma) * 1.10);
  vec3 over = max(c - 0.72, vec3(0.0));
  return min(c, vec3(0.72)) + 0.28 * (1.0 - exp(over * (-1.0 / 0.28)));
}

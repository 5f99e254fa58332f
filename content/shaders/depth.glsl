// How far away the solid things behind a pixel are, in metres along the view. For see-through things, while the pipeline
// keeps a depth texture; without one everything is at the horizon.
#include "frame.glsl"

#ifdef FRAGMENT
uniform sampler2D _CameraDepthTexture;

float solidDepth() {
  float z = texture(_CameraDepthTexture, gl_FragCoord.xy * frame.targetSize.zw).r * 2.0 - 1.0;
  float near = frame.clip.x, far = frame.clip.y;
  return 2.0 * near * far / (far + near - z * (far - near));
}
#endif

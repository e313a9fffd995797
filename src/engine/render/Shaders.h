#pragma once

// The shaders of the `BatchRenderer`, which says with definitions what a program of theirs can do.
namespace Engine {

// All that can be is worked out per vertex. With premultiplied alpha, a quad that covers nothing adds its light.
inline constexpr const char* VertexShader = R"(
uniform vec4 toClip;
attribute vec2 position, textureAt;
attribute vec4 tint, effects;
varying vec4 uvFlashGrey;
varying mediump vec4 factor;
varying mediump float white;
#ifdef MASKED
uniform vec3 toMaskX, toMaskY;
varying vec2 inMask;
#endif
void main() {
#ifdef MASKED
    inMask = vec2(dot(toMaskX, vec3(position, 1.0)), dot(toMaskY, vec3(position, 1.0)));
#endif
    float flash = effects.x, brightness = effects.y * (255.0 / 64.0);
    factor = vec4(tint.rgb * brightness * (1.0 - flash), 1.0) * tint.a;
    white = brightness;
    uvFlashGrey = vec4(textureAt, flash * tint.a, effects.z);
    gl_Position = vec4(position * toClip.xy + toClip.zw, 0.0, 1.0);
})";

// One sample blends 2 × 2 texels, so a picture at less than half its size would skip some and look jagged. It gets four
// samples, spread over the pixel. Unlike mipmaps these need no memory, work on pages of any size, and leave a picture
// sharp that is squeezed along one axis only.
inline constexpr const char* FragmentShader = R"(
precision mediump float;
#ifdef GL_FRAGMENT_PRECISION_HIGH
#define fine highp
#else
#define fine mediump
#endif
uniform sampler2D picture;
varying fine vec4 uvFlashGrey;
varying vec4 factor;
varying float white;

#if defined(SHRUNK) && defined(GL_OES_standard_derivatives)
uniform fine vec2 pictureSize;
fine vec2 spread(fine vec2 perPixel) {
    fine float texels = max(length(perPixel * pictureSize), ONE_SAMPLE_TEXELS);
    return perPixel * (min(min(texels - ONE_SAMPLE_TEXELS, texels * 0.25), WIDEST_SPREAD) / texels);
}
vec4 texelAt(fine vec2 uv) {
    fine vec2 x = spread(dFdx(uv)), y = spread(dFdy(uv));
    return 0.25 * (texture2D(picture, uv - x - y) + texture2D(picture, uv + x - y) +
                   texture2D(picture, uv - x + y) + texture2D(picture, uv + x + y));
}
#else
vec4 texelAt(fine vec2 uv) { return texture2D(picture, uv); }
#endif

#ifdef MASKED
uniform sampler2D maskPicture;
uniform fine vec4 maskXs, maskYs, maskUs, maskVs;
uniform float maskReversed;
varying fine vec2 inMask;
fine float throughCells(fine float at, fine vec4 from, fine vec4 to) {
    return to.x + dot(clamp((at - from.xyz) / max(from.yzw - from.xyz, 0.001), 0.0, 1.0), to.yzw - to.xyz);
}
float letThrough() {
    fine vec2 uv = vec2(throughCells(inMask.x, maskXs, maskUs), throughCells(inMask.y, maskYs, maskVs));
    vec2 inside = step(vec2(maskXs.x, maskYs.x), inMask) - step(vec2(maskXs.w, maskYs.w), inMask);
    return abs(maskReversed - texture2D(maskPicture, uv).a * inside.x * inside.y);
}
#endif

void main() {
    vec4 texel = texelAt(uvFlashGrey.xy);
    vec4 color = texel * factor;
    color.rgb += texel.a * uvFlashGrey.z;
#ifdef GREY
    // Black becomes a dark lilac, so that what is greyed matches the kit's disabled button.
    float light = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    color.rgb = mix(color.rgb, light + max(color.a * white - light, 0.0) * vec3(0.24, 0.16, 0.38), uvFlashGrey.w);
#endif
#ifdef MASKED
    color *= letThrough();
#endif
    gl_FragColor = color;
})";

}  // namespace Engine

#pragma once

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"

namespace orvanta {

inline Color WithAlpha(const Color& color, float alpha) {
    return {color.r, color.g, color.b, alpha};
}

inline Color Faded(const Color& color, float share) {
    return WithAlpha(color, color.a * share);
}

// Lay one value over the renderer's material, which stays shared. Values laid over it before stay too.
void SetOnRenderer(const Handle<Renderer>& renderer, int32_t property, float value);
void SetOnRenderer(const Handle<Renderer>& renderer, int32_t property, const Color& value);
void SetOnRenderer(const Handle<Renderer>& renderer, int32_t property, const Vector4& value);
void ClearOnRenderer(const Handle<Renderer>& renderer);

inline float FrameTime(bool unscaled) { // effects in forms and cutscenes go on while the game stands still
    return unscaled ? Time::UnscaledDelta() : Time::Delta();
}

} // namespace orvanta

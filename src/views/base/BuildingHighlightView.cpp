/*
 * Animates a building's highlight by changing two values each frame: the alpha of the renderer's
 * tint and the height of the particles. Showing and hiding share Play, which runs two tweens under
 * one token and swaps their ends. IsAppearing reports how the last show went, and
 * BuildingsHighlight relies on it to find effects that were cut off.
 */
#include "views/base/BuildingHighlightView.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

BuildingHighlightView::BuildingHighlightView() : _propertyBlock(New<PropertyBlock>()) {}
BuildingHighlightView::~BuildingHighlightView() = default;

void BuildingHighlightView::OnCreate() {
    if (_renderer && _renderer->SharedMaterial())
        _defaultColor = _renderer->SharedMaterial()->GetColor(ShaderPropertyIDHolder::TintColor());
}

Task<> BuildingHighlightView::PlayShowAnimation(float duration, CancellationToken cancellation) {
    return Play(/*show=*/true, duration, std::move(cancellation));
}

Task<> BuildingHighlightView::PlayHideAnimation(float duration, CancellationToken cancellation) {
    return Play(/*show=*/false, duration, std::move(cancellation));
}

Task<> BuildingHighlightView::Play(bool show, float duration, CancellationToken cancellation) {
    // The run stops when the caller cancels or when the component is destroyed, since both tokens
    // feed this one.
    const CancellationToken run = CreateCts(cancellation);
    _isAppearing = show;
    const float fromY = show ? _particlesLowestY : _defaultParticlesY;
    const float toY = show ? _defaultParticlesY : _particlesLowestY;
    // Both tweens are started before the wait, so they run side by side and not one after the
    // other.
    const Task<> both = WhenAll(
        {ChangeAlpha(show ? 0.0f : 1.0f, show ? 1.0f : 0.0f, duration, run), MoveParticles(fromY, toY, duration, run)});
    co_await both;
    // A cut-off show leaves the flag true, which marks the effect as unfinished. A cancelled run
    // must not clear it either, because a newer show may have set it.
    if (!run.IsCancelled()) _isAppearing = false;
    _cts.End(run);
}

Task<> BuildingHighlightView::ChangeAlpha(float from, float to, float duration, CancellationToken cancellation) {
    return Tween(&BuildingHighlightView::SetAlpha, from, to, duration, std::move(cancellation));
}

Task<> BuildingHighlightView::MoveParticles(float fromY, float toY, float duration, CancellationToken cancellation) {
    return Tween(&BuildingHighlightView::SetParticlesY, fromY, toY, duration, std::move(cancellation));
}

Task<> BuildingHighlightView::Tween(void (BuildingHighlightView::*set)(float), float from, float to, float duration,
                                    CancellationToken cancellation) {
    // Cancelled before the start, it changes nothing; cancelled on the way, it goes back to the
    // start value.
    if (cancellation.IsCancelled()) co_return;
    // From 0 to 1 over 2 seconds, the value is 0.25 after half a second. A duration of 0 skips the
    // loop, so nothing is divided by zero, and the end value is set at once.
    for (float elapsed = 0; elapsed < duration && !cancellation.IsCancelled(); elapsed += Time::Delta()) {
        (this->*set)(Maths::Lerp(from, to, elapsed / duration));
        co_await Frame::Next(cancellation).Quietly();
    }
    (this->*set)(cancellation.IsCancelled() ? from : to);
}

void BuildingHighlightView::SetAlpha(float alpha) {
    if (!_renderer) return;
    Color color = _defaultColor;
    color.a = alpha;
    // The property block changes the colour for this renderer alone; the shared material, which
    // other objects may use, keeps its own.
    _propertyBlock->SetColor(ShaderPropertyIDHolder::TintColor(), color);
    _renderer->SetPropertyBlock(_propertyBlock.get());
}

void BuildingHighlightView::SetParticlesY(float y) {
    if (!_particles) return;
    Vector3 position = _particles->LocalPosition();
    position.y = y;
    _particles->SetLocalPosition(position);
}

CancellationToken BuildingHighlightView::CreateCts(const CancellationToken& cancellation) {
    return _cts.Restart({cancellation, DestroyToken()});
}

static const Registered<BuildingHighlightView> registered;

} // namespace orvanta

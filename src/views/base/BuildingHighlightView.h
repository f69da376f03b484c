#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class PropertyBlock;
class Renderer;

// The effect that points a building out: a glow that fades, and particles that rise and sink. An animation that is
// cancelled puts its start values back. Durations are seconds.
class BuildingHighlightView : public Component {
public:
    BuildingHighlightView();
    ~BuildingHighlightView() override;
    void OnCreate() override;
    void OnRemoved() override { ClearCts(); }

    bool IsAppearing() const { return _isAppearing; } // also when its show was cut off
    Task<> PlayShowAnimation(float duration, CancellationToken cancellation);
    Task<> PlayHideAnimation(float duration, CancellationToken cancellation);
    Task<> ChangeAlpha(float from, float to, float duration, CancellationToken cancellation);
    Task<> MoveParticles(float fromY, float toY, float duration, CancellationToken cancellation);

private:
    Task<> Play(bool show, float duration, CancellationToken cancellation);
    Task<> Tween(void (BuildingHighlightView::*set)(float), float from, float to, float duration,
                 CancellationToken cancellation);
    void SetAlpha(float alpha);
    void SetParticlesY(float y);
    CancellationToken CreateCts(const CancellationToken& cancellation);
    void ClearCts() { _cts.Cancel(); }

    Handle<Renderer> _renderer;
    Handle<Transform> _particles;
    float _particlesLowestY = 0, _defaultParticlesY = 0;
    Ref<PropertyBlock> _propertyBlock;
    Color _defaultColor;
    RunSlot _cts;
    bool _isAppearing = false;

    BOOST_DESCRIBE_CLASS(BuildingHighlightView, (Component), (), (),
                         (_renderer, _particles, _particlesLowestY, _defaultParticlesY))
};

} // namespace orvanta

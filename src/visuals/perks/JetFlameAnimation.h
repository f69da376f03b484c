#pragma once

#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

// Lets flames pulse, each at its own phase.
class JetFlameAnimation : public UnscalableComponent {
public:
    ~JetFlameAnimation() override;
    void OnCreate() override { ReInit(); }
    void OnFrame() override;

    std::vector<Handle<Transform>> Transforms;
    bool UseStartScale = false;
    // The period counts seconds. The flame is largest at the second value, a share of them.
    float Period = 0.5f, CulminationPointPos = 0.5f;
    Vector3 StartEndScale{1, 1, 1}, CulminationScale{1, 1, 1}, ScaleMulForAnimation{1, 1, 1};

    void ReInit();

private:
    struct Flame {
        Handle<Transform> Part;
        Vector3 StartScale;
        float Phase = 0;
    };

    std::vector<Flame> _flames;

    BOOST_DESCRIBE_CLASS(JetFlameAnimation, (UnscalableComponent),
                         (Transforms, UseStartScale, Period, CulminationPointPos, StartEndScale, CulminationScale,
                          ScaleMulForAnimation),
                         (), ())
};

} // namespace orvanta

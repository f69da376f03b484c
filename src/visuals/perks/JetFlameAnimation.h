#pragma once

#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

class JetFlameAnimation : public UnscalableComponent { // flames pulse, each at its own phase
public:
    ~JetFlameAnimation() override;
    void OnCreate() override { ReInit(); }
    void OnFrame() override;

    std::vector<Handle<Transform>> Transforms;
    bool UseStartScale = false;
    float Period = 0.5f, CulminationPointPos = 0.5f; // seconds; the share of them at which it is largest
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

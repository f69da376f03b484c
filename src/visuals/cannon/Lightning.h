#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class LineRenderer;

class LightningPropertiesHolder : public DataAsset { // Its curves run along the bolt, from 0 to 1.
public:
    float RedrawPeriod = 0.02f, SegmentLength = 0.2f, GlowDistortK = 1, GlowEndsOffset = 0.5f;
    AnimationCurve CurveRandomness, Curve;
    Vector3 Randomness{1, 0, 1};
    bool UseCurve = false; // The bolt is arched.
    Vector2 CurveHeightMinMax{1, 1};

    BOOST_DESCRIBE_CLASS(LightningPropertiesHolder, (DataAsset),
                         (RedrawPeriod, SegmentLength, GlowDistortK, GlowEndsOffset, CurveRandomness, Curve, Randomness,
                          UseCurve, CurveHeightMinMax),
                         (), ())
};

// A bolt runs along its object's z. It takes a new shape in each period, and in between only stretches to its target.
class Lightning : public Component {
public:
    void OnFrame() override;

    Handle<LightningPropertiesHolder> Properties;
    Handle<LineRenderer> FirstLr, SecondLr, GlowLr; // Only the first is needed.

    void Setup(const Vector3& target);
    void SetTargetPosition(const Vector3& target);
    std::vector<Vector3> CalculateRandomPositions(int32_t seed, int32_t pointsCount, float distance,
                                                  float distortK) const;

private:
    void Aim();
    void UpdateLightning(bool changeSeed);

    int32_t m_pointsCount = 0, m_seedFirst = 0, m_seedSecond = 0, m_seedGlow = 0;
    float m_distance = 0, m_redrawTime = 0, m_arcHeight = 0;
    Vector3 m_targetWorldPos;
    uint32_t _aimedRevision = 0; // of its transform
    bool m_targetPosChanged = false, m_setupDone = false;

    BOOST_DESCRIBE_CLASS(Lightning, (Component), (Properties, FirstLr, SecondLr, GlowLr), (), ())
};

} // namespace orvanta

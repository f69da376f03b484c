/*
 * Shows a timed boost as a run through fade in, idle and fade out, driven by one clock that
 * StartPerk sets to zero and OnFrame moves on. During the idle part the remaining share of time
 * becomes a number of segments, and the screw's generated mesh is cut down to match. StartPerk may
 * be called again at any moment: it resets the state and builds the full screw anew if segments
 * were lost.
 */
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class Mesh;

// A ring and a glow around the boosted units, and a screw that loses its segments as the time runs out.
class PerkStimpackViewController : public EffectsControllerBase {
public:
    enum class PerkStimpackState : int32_t { FadeIn = 0, Idle, FadeOut, None };
    // Two triangles. SegmentMesh has to have exactly this many indices, or the cuts will not fall
    // between segments.
    static constexpr int32_t c_indexCountPerSegment = 6;

    ~PerkStimpackViewController() override;
    void OnFrame() override;
    void OnRemoved() override;

    Handle<Transform> ObjectPrefab;
    Handle<SceneObject> SkrewObj, BodyObj, CircleObj;
    // The curves run over seconds.
    AnimationCurve StartCircleScaleCurve, StartSkrewScaleCurve, StartSkrewAndCircleFadeInCurve, StartBodyFadeInCurve;
    float FadeInAnimationTimeLenght = 0, FadeOutAnimationTimeLenght = 0;
    Handle<Mesh> SegmentMesh;
    int32_t SegmentCount = 0;
    std::string SegmentCounterSoundName;
    bool UnscaledDeltaTime = false; // It is silent then, too.

    void StartPerk(float seconds, float relativeSize);
    void SetSegmentCountByValue(float value, bool withSound);

private:
    void SetMaterialParams(float rings, float body);
    void SetScale(float screw, float circle);
    void ResetMesh(int32_t count);

    PerkStimpackState m_currentState = PerkStimpackState::None;
    float m_currentPerkEffectTime = 0, m_perkEffectTimeLenght = 0;
    Handle<Mesh> m_mergedMesh;
    // Has to match what m_mergedMesh holds, because the next cut is worked out from the
    // difference.
    int32_t m_currentSegmentCount = 0;

    BOOST_DESCRIBE_CLASS(PerkStimpackViewController, (EffectsControllerBase),
                         (ObjectPrefab, SkrewObj, BodyObj, CircleObj, StartCircleScaleCurve, StartSkrewScaleCurve,
                          StartSkrewAndCircleFadeInCurve, StartBodyFadeInCurve, FadeInAnimationTimeLenght,
                          FadeOutAnimationTimeLenght, SegmentMesh, SegmentCount, SegmentCounterSoundName,
                          UnscaledDeltaTime),
                         (), ())
};

} // namespace orvanta

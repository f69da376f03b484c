#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Job;
class MaskableGraphic;

// A row of stars that pop up one after the other.
class UIMaskableGraphicAnimator : public Component {
public:
    static constexpr float TimeToPlayAnimationSoundPercents = 0.8f, UNACTIVE_STAR_ALPHA = 0.65f;

    UIMaskableGraphicAnimator();
    ~UIMaskableGraphicAnimator() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override { StopAnimations(); }

    std::vector<Handle<MaskableGraphic>> Objects;
    AnimationCurve ZoomCurve, AlphaCurve; // over the same time
    int32_t Delay = 0;                    // milliseconds after each
    Callback<void(int32_t)> OnAnimationCompleted;
    int32_t AnimationCompletedParam = 0;

    void ReInit();                     // none is shown
    void UpdateObjects(int32_t count); // those that are missing pop up
    void ShowObjects(int32_t startCount, int32_t finalCount);
    // The others are there, but pale: on the right, or on the left.
    void ShowObjectsWithoutAnimations(int32_t count, std::optional<int32_t> alpha1count = {},
                                      bool alpha1LeftToRight = true);
    void StopAnimations();
    void SetLastObjectsCount(int32_t count) { _lastStars = count; }

private:
    static Routine Animate(Handle<UIMaskableGraphicAnimator> self, Handle<MaskableGraphic> star, Vector3 scale);
    void Completed(bool);

    std::vector<Color> _initialColor;
    std::vector<Vector3> _initialScale;
    int32_t _lastStars = 0;
    Ref<Job> _starsAnimateJob;
    BOOST_DESCRIBE_CLASS(UIMaskableGraphicAnimator, (Component),
                         (Objects, ZoomCurve, AlphaCurve, Delay, AnimationCompletedParam, ReInit, UpdateObjects,
                          StopAnimations),
                         (), ())
};

} // namespace orvanta

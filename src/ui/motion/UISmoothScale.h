#pragma once

#include "ui/forms/UIBase.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"

namespace orvanta {

class Image;
class Job;

// A bar that glides to its value between a least and a greatest one, in real time.
class UISmoothScale : public UIBase, public ILocalAnimationSpeedChangable {
public:
    UISmoothScale();
    ~UISmoothScale() override;
    void OnEnable() override;

    // With SmoothOnEnable the first value glides, too.
    bool SmoothByTime = true, EnableSmooth = true, SmoothOnEnable = false;
    float SmoothTime = 1.1f, SmoothSpeed = 1; // seconds; values a second
    Handle<Image> Sprite;
    float MaxWidth = 0;
    bool UseFillAmount = false; // instead of the width
    float ZeroFillAmountValue = 0, OneFillAmountValue = 1;
    bool GenerateIntValueChangedOnSmoothEvent = false;
    Callback<void(float)> CustomSetWidthCallback; // draws the share in place of the bar
    // With the value, the least and the greatest one.
    Callback<void(int32_t, float, float)> IntValueChangedOnSmoothCallback, SmoothFinishedCallback;

    void SetValue(float newValue, float min, float max);
    float Value() const { return value; } // as shown
    void ResetValues();
    void StopSmoothUpdate();
    void SetCustomPivot(const Vector2& pivot); // the bar stays where it is
    void ChangeSpeed(float speed) override { _localAnimationsSpeed = speed; }
    float GetAnimationSpeed() const { return _localAnimationsSpeed; }

private:
    static Routine Move(Handle<UISmoothScale> self);
    void SetWidth(float shown, bool roundToInt);

    float oldValue = 0, newValue = 0, value = std::numeric_limits<float>::max(), minValue = 0, maxValue = 0;
    bool first_init = true;
    int32_t _previousIntValue = std::numeric_limits<int32_t>::min();
    float _localAnimationsSpeed = 1;
    Ref<Job> _updateValueJob;
    BOOST_DESCRIBE_CLASS(UISmoothScale, (UIBase),
                         (SmoothByTime, EnableSmooth, SmoothOnEnable, SmoothTime, SmoothSpeed, Sprite, MaxWidth,
                          UseFillAmount, ZeroFillAmountValue, OneFillAmountValue, GenerateIntValueChangedOnSmoothEvent,
                          ResetValues, StopSmoothUpdate, ChangeSpeed),
                         (), ())
};

} // namespace orvanta

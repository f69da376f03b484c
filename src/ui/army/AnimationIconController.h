#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class CanvasGroup;
class Image;

class AnimationIconController : public UiBehaviour { // This icon flies from one picture to another, in a fixed time.
public:
    using Completed = Callback<void(AnimationIconController&)>;
    ~AnimationIconController() override;

    AnimationCurve ScaleCurve, AlphaCurve; // over the flight's progress, 0 to 1
    Handle<CanvasGroup> AlphaGroup;
    Handle<RectTransform> ScaleGroup;
    int32_t ClassId = -1;      // -1 while the icon is idle
    float AmiationSpeed = 300; // steps a second; a flight has 200
    Vector2 HiddenPosition{-100000, -100000};

    orvanta::Image* Image() const;
    void StartAnimation(orvanta::Image& from, orvanta::Image& to, Completed completed);
    void Release();

private:
    Task<> Fly(Handle<orvanta::Image> from, Handle<orvanta::Image> to, Completed completed, CancellationToken token);
    Vector2 PlaceOn(const orvanta::Image& image);
    void Show(float progress);

    RunSlot _flight;
    BOOST_DESCRIBE_CLASS(AnimationIconController, (UiBehaviour),
                         (ScaleCurve, AlphaCurve, AlphaGroup, ScaleGroup, AmiationSpeed, HiddenPosition), (), ())
};

} // namespace orvanta

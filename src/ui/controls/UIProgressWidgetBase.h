#pragma once

#include "engine/ui/MaskableGraphic.h"

namespace orvanta {

class Image;

class UIProgressWidgetBase : public MaskableGraphic { // shows a share, and can glide to another one
public:
    ~UIProgressWidgetBase() override;
    void OnFrame() override;

    float CurrentValue = 0.5f;
    float TargetValueMoveTime = 1; // seconds

    virtual void InitSelf() { SetValue(CurrentValue); }
    virtual void SetValueSmooth(float value);
    virtual void SetValue(float value);            // at once, also in the middle of a move
    virtual void SetValueInstantly(float value) {} // draws it and keeps it as the current one

    int32_t SegmentCount() const { return _segmentCount; }
    void SetSegmentCount(int32_t count);
    bool IsRaycastLocationValid(Vector2, const Camera*) const override { return false; }

protected:
    void BuildMesh(MeshBuilder&) override {}

private:
    struct SmoothMove {
        float remainingTime, targetValue, speed;
    };
    int32_t _segmentCount = 0;
    std::optional<SmoothMove> _smoothMove;
    BOOST_DESCRIBE_CLASS(UIProgressWidgetBase, (MaskableGraphic), (CurrentValue, TargetValueMoveTime), (),
                         (_segmentCount))
};

class UIProgressWidgetCircle : public UIProgressWidgetBase {
public:
    ~UIProgressWidgetCircle() override;
    void SetValueInstantly(float value) override;
    void MakeDefaultParts() override;
    Handle<Image> ProgressImage; // of radial fill
    float MaxValue = 1;          // the fill that stands for 1

private:
    BOOST_DESCRIBE_CLASS(UIProgressWidgetCircle, (UIProgressWidgetBase), (ProgressImage, MaxValue), (), ())
};

class UISelectableTriggerOffset : public Graphic { // draws nothing and catches touches
public:
    ~UISelectableTriggerOffset() override;
    void OnCreate() override;
    bool OnlyForMobile = false;

protected:
    void BuildMesh(MeshBuilder&) override {}

private:
    BOOST_DESCRIBE_CLASS(UISelectableTriggerOffset, (Graphic), (OnlyForMobile), (), ())
};

} // namespace orvanta

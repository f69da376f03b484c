#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/ui/MaskableGraphic.h"

namespace orvanta {

enum class VertexStreamChannel : int32_t { Off = 0, UV1_z = 1, UV1_w = 2, UV2_x = 3, UV2_y = 4, UV2_z = 5, UV2_w = 6 };
BOOST_DESCRIBE_ENUM(VertexStreamChannel, Off, UV1_z, UV1_w, UV2_x, UV2_y, UV2_z, UV2_w)

enum class VertexStreamAnimationType : int32_t { SetCurrentValueOnly = 0, Speed = 1, AnimationCurve = 2 };
BOOST_DESCRIBE_ENUM(VertexStreamAnimationType, SetCurrentValueOnly, Speed, AnimationCurve)

struct UIVertexStreamAnimation { // a number that changes with time, given to every vertex for the shader to use
    bool Active = false;
    bool ResetOnEnable = false, RandomOnEnable = false; // its time; random wins
    VertexStreamChannel VertexChannel = VertexStreamChannel::Off;
    VertexStreamAnimationType AnimationType = VertexStreamAnimationType::SetCurrentValueOnly;
    orvanta::AnimationCurve AnimationCurve; // time -> value
    bool DisableConstrainToZeroOne = false; // else the time starts again at 1
    float Value = 0, Time = 0;
    float Speed = 0; // of the time, per second
};
BOOST_DESCRIBE_STRUCT(UIVertexStreamAnimation, (),
                      (Active, ResetOnEnable, RandomOnEnable, VertexChannel, AnimationType, AnimationCurve,
                       DisableConstrainToZeroOne, Value, Time, Speed))

// The base of graphics that build their own geometry, anew in every frame, with up to six animated numbers in it.
class UIGenerator : public MaskableGraphic {
public:
    ~UIGenerator() override;
    void OnEnable() override;
    void OnFrame() override;

    bool ApplyVertexStreams = false; // the six below as a whole
    bool UseUnscaledTime = true;
    UIVertexStreamAnimation VertexStreamAnimation_0, VertexStreamAnimation_1, VertexStreamAnimation_2,
        VertexStreamAnimation_3, VertexStreamAnimation_4, VertexStreamAnimation_5;

    void ForceMeshUpdate();
    virtual Vector2 ApplyRectTransform(const Vector2& share) const; // of the rectangle -> its own space
    Vector3 ApplyRectTransform3D(const Vector3& share) const;       // the depth stays

    UiVertex ApplyVertexStreamsToVert(UiVertex vertex) const; // the later ones win a shared channel

    static void UpdateVertexStreamAnimation(UIVertexStreamAnimation& animation, float seconds);
    static void OnEnableVertexStreamAnimation(UIVertexStreamAnimation& animation);
    static void ApplyVertexStreamToVert(UiVertex& vertex, const UIVertexStreamAnimation& animation);

protected:
    virtual bool CheckVertexValuesChanged() { return true; }
    enum class ModelPlace { Flat, Deep, AsIs }; // pressed into the rectangle, with its depth, or where it stands
    void AddModel(const Mesh& model, ModelPlace place, MeshBuilder& into) const;

private:
    std::array<UIVertexStreamAnimation*, 6> Streams();
    bool maskablePrevValue = true;
    BOOST_DESCRIBE_CLASS(UIGenerator, (MaskableGraphic),
                         (ApplyVertexStreams, UseUnscaledTime, VertexStreamAnimation_0, VertexStreamAnimation_1,
                          VertexStreamAnimation_2, VertexStreamAnimation_3, VertexStreamAnimation_4,
                          VertexStreamAnimation_5),
                         (), ())
};

} // namespace orvanta

#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/ui/MaskableGraphic.h"

namespace orvanta {

enum class VertexStreamChannel : int32_t { Off = 0, UV1_z = 1, UV1_w = 2, UV2_x = 3, UV2_y = 4, UV2_z = 5, UV2_w = 6 };
BOOST_DESCRIBE_ENUM(VertexStreamChannel, Off, UV1_z, UV1_w, UV2_x, UV2_y, UV2_z, UV2_w)

enum class VertexStreamAnimationType : int32_t { SetCurrentValueOnly = 0, Speed = 1, AnimationCurve = 2 };
BOOST_DESCRIBE_ENUM(VertexStreamAnimationType, SetCurrentValueOnly, Speed, AnimationCurve)

// Describes a number that changes with time and is given to every vertex for the shader to use.
struct UIVertexStreamAnimation {
    bool Active = false;
    // They set the animation's time, and random wins.
    bool ResetOnEnable = false, RandomOnEnable = false;
    VertexStreamChannel VertexChannel = VertexStreamChannel::Off;
    VertexStreamAnimationType AnimationType = VertexStreamAnimationType::SetCurrentValueOnly;
    // Maps the time to the value.
    orvanta::AnimationCurve AnimationCurve;
    // Otherwise the time starts again at 1.
    bool DisableConstrainToZeroOne = false;
    float Value = 0, Time = 0;
    // It is the speed of the time, per second.
    float Speed = 0;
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

    // It switches the six below as a whole.
    bool ApplyVertexStreams = false;
    bool UseUnscaledTime = true;
    UIVertexStreamAnimation VertexStreamAnimation_0, VertexStreamAnimation_1, VertexStreamAnimation_2,
        VertexStreamAnimation_3, VertexStreamAnimation_4, VertexStreamAnimation_5;

    void ForceMeshUpdate();
    virtual Vector2 ApplyRectTransform(const Vector2& share) const;
    // The depth stays.
    Vector3 ApplyRectTransform3D(const Vector3& share) const;

    // The later streams win a shared channel.
    UiVertex ApplyVertexStreamsToVert(UiVertex vertex) const;

    static void UpdateVertexStreamAnimation(UIVertexStreamAnimation& animation, float seconds);
    static void OnEnableVertexStreamAnimation(UIVertexStreamAnimation& animation);
    static void ApplyVertexStreamToVert(UiVertex& vertex, const UIVertexStreamAnimation& animation);

protected:
    virtual bool CheckVertexValuesChanged() { return true; }
    // The model is pressed into the rectangle, keeps its depth, or stays where it stands.
    enum class ModelPlace { Flat, Deep, AsIs };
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

/*
 * Declares a component that moves several texture slots of one renderer, each as a channel with
 * its own speed and offset. Settings are public and described, while the property block, the
 * travelled distance and the last position are its running state. Other code may advance it by its
 * own step through CustomUpdate.
 */
#pragma once

#include "engine/draw/Material.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

class Renderer;

class UVAnimationMover : public UnscalableComponent { // scrolls the textures of the renderer beside it
public:
    static constexpr float OFFSET_MAX_VALUE = 100;

    // The offset in z and w of st is both the starting value and the running state of the scroll.
    struct AnimationChanelDesc {
        std::string TextureSlotName;
        float xSpeed = 0, ySpeed = 0; // textures a second
        Vector4 st;                   // tiling, offset
        int32_t MatIndexForInitialValues = 0;
        bool RandomizeOnEnableX = false, RandomizeOnEnableY = false;
        int32_t propID = -1; // -1: no material has the texture

        BOOST_DESCRIBE_CLASS(AnimationChanelDesc, (),
                             (TextureSlotName, xSpeed, ySpeed, st, MatIndexForInitialValues, RandomizeOnEnableX,
                              RandomizeOnEnableY),
                             (), ())
    };

    ~UVAnimationMover() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;

    std::vector<AnimationChanelDesc> AnimationChanelDescArray;
    float SpeedMulX = 1, SpeedMulY = 1;
    bool readInitialSTvaluesFromMaterial = true, ResetToZeroOnEnable = false;
    bool DisableBound = false;    // offsets do not wrap at 1
    bool WorldSpaceTrail = false; // a trail's texture stays where it was laid down

    // Needs the renderer and the block, so OnCreate must have run.
    void CustomUpdate(float dt);
    void CleanRenderer();
    // The block is written to in each update, so it must not be null once updates run.
    void SetSourceMatPropBlock(Ref<PropertyBlock> block) { _MPB = std::move(block); }

private:
    void FindChannel(AnimationChanelDesc& channel) const;
    void UpdateTrail();
    float Scrolled(float offset, float speed, float step) const;

    Handle<Renderer> _renderer;
    Ref<PropertyBlock> _MPB;
    // Grows with the path covered, never shrinks, even when the object moves back.
    float _totalDistance = 0;
    Vector3 _prevPos;

    BOOST_DESCRIBE_CLASS(UVAnimationMover, (UnscalableComponent),
                         (AnimationChanelDescArray, SpeedMulX, SpeedMulY, readInitialSTvaluesFromMaterial,
                          ResetToZeroOnEnable, DisableBound, WorldSpaceTrail),
                         (), (_renderer))
};

} // namespace orvanta

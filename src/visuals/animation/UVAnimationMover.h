#pragma once

#include "engine/draw/Material.h"
#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

class Renderer;

// Scrolls the textures of the renderer beside it.
class UVAnimationMover : public UnscalableComponent {
public:
    static constexpr float OFFSET_MAX_VALUE = 100;

    struct AnimationChanelDesc {
        std::string TextureSlotName;
        // Counts textures a second.
        float xSpeed = 0, ySpeed = 0;
        // It holds the tiling and the offset.
        Vector4 st;
        int32_t MatIndexForInitialValues = 0;
        bool RandomizeOnEnableX = false, RandomizeOnEnableY = false;
        // It is -1 when no material has the texture.
        int32_t propID = -1;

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
    // Offsets then do not wrap at 1.
    bool DisableBound = false;
    // The texture of a trail stays where it was laid down.
    bool WorldSpaceTrail = false;

    void CustomUpdate(float dt);
    void CleanRenderer();
    void SetSourceMatPropBlock(Ref<PropertyBlock> block) { _MPB = std::move(block); }

private:
    void FindChannel(AnimationChanelDesc& channel) const;
    void UpdateTrail();
    float Scrolled(float offset, float speed, float step) const;

    Handle<Renderer> _renderer;
    Ref<PropertyBlock> _MPB;
    float _totalDistance = 0;
    Vector3 _prevPos;

    BOOST_DESCRIBE_CLASS(UVAnimationMover, (UnscalableComponent),
                         (AnimationChanelDescArray, SpeedMulX, SpeedMulY, readInitialSTvaluesFromMaterial,
                          ResetToZeroOnEnable, DisableBound, WorldSpaceTrail),
                         (), (_renderer))
};

} // namespace orvanta

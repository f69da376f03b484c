#pragma once

#include "visuals/animation/IUnscaleTimeSourceUser.h"

namespace orvanta {

class Renderer;

// Components that show the frames of a texture one after the other, never more than one further in a frame.

class UVSequenceSingleTexCoord : public UnscalableComponent { // a strip
public:
    enum class TexCoordEnum : int32_t { X = 0, Y };
    BOOST_DESCRIBE_NESTED_ENUM(TexCoordEnum, X, Y)

    ~UVSequenceSingleTexCoord() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    std::string TextureSlotName;
    int32_t FrameCount = 1;
    TexCoordEnum SingleTexCoord = TexCoordEnum::X;
    float Timelenght = 1; // seconds for all frames

    void ApplayFrameToRenderer(int32_t frameIndex);

private:
    int32_t _frame = 0;
    float _progress = 0;

    BOOST_DESCRIBE_CLASS(UVSequenceSingleTexCoord, (UnscalableComponent),
                         (TextureSlotName, FrameCount, SingleTexCoord, Timelenght), (), ())
};

class Sequence : public UnscalableComponent { // a grid, row by row from the top
public:
    ~Sequence() override;
    void OnStart() override { OnInit(); }
    void OnFrame() override;

    bool PlayOnce = false; // for derived classes
    std::string TextureSlotName;
    int32_t FramesX = 1, FramesY = 1;
    float Timelenght = 1;

protected:
    virtual void OnInit();
    virtual void OnUpdateRenderer();

    Handle<Renderer> _objRenderer;
    int32_t _currentX = 0, _currentY = 0;

private:
    int32_t _propID = -1;
    float _currentStepTime = 0;

    BOOST_DESCRIBE_CLASS(Sequence, (UnscalableComponent), (PlayOnce, TextureSlotName, FramesX, FramesY, Timelenght), (),
                         ())
};

} // namespace orvanta

#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/Gradient.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;

// Lights of models that change by themselves.

class LightBlinker : public Component { // a band of light slides across it, then pauses
public:
    ~LightBlinker() override;
    void OnCreate() override;
    void OnFrame() override;

    float BlinkInterval = 1, BlinkTimelenght = 1, BlinkScale = 1; // seconds of the pause and of the sweep
    bool MoveForward = true;

    void RecalculateParams();
    void SetSpeedMultiplayer(float blinkSpeedMul, float waitSpeedMul);

private:
    void ShowBand(float share);

    Handle<Renderer> m_renderer;
    bool m_isWaitState = false;
    float m_currentValue = 0, m_waitSpeed = 1, m_moveSpeed = 1;

    BOOST_DESCRIBE_CLASS(LightBlinker, (Component), (BlinkInterval, BlinkTimelenght, BlinkScale, MoveForward), (), ())
};

class MeshLightBlinkAnimation : public Component { // it rises, holds, falls and stays dark, for so many seconds each
public:
    ~MeshLightBlinkAnimation() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    float AttackTime = 0, SustainTime = 0, ReleaseTime = 0, VoidTime = 0;

    float LevelAt(float time) const;

private:
    float Cycle() const { return AttackTime + SustainTime + ReleaseTime + VoidTime; }

    Handle<Renderer> m_renderer;
    Color m_startColor;
    bool m_isAlhaBlend = false;
    float m_currentTime = 0;

    BOOST_DESCRIBE_CLASS(MeshLightBlinkAnimation, (Component), (AttackTime, SustainTime, ReleaseTime, VoidTime), (), ())
};

class ColorByViewAngle : public Component { // the gradient runs from facing the camera to looking along with it
public:
    ~ColorByViewAngle() override;
    void OnLateFrame() override;

    Handle<Transform> Tr;
    std::vector<Handle<Renderer>> Renderers;
    std::string MaterialColorID = "_TintColor";
    orvanta::Gradient Gradient;
    bool DisableIfAlphaZero = false;

private:
    int32_t m_idTintColor = -1;

    BOOST_DESCRIBE_CLASS(ColorByViewAngle, (Component), (Tr, Renderers, MaterialColorID, Gradient, DisableIfAlphaZero),
                         (), ())
};

} // namespace orvanta

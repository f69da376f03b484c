/*
 * Declares the controller that gives one battle object a hit flash, a hit scale pulse and a buff
 * glow, and the interface through which a unit offers the transform to pulse. Init ties it to its
 * object, and Update is handed the time of each frame. Flash, pulse and glow each have their own
 * flag and timeline value, so the state of one can change without the others.
 */
#pragma once

#include "engine/scene/Component.h"
#include "visuals/selection/DamageHighlighFXControllerHelper.h"

namespace orvanta {

class BattleMapObject;
class PropertyBlock;
class Renderer;

class ITolvaneDamageHighlightUserForUnit { // a unit whose height pulses when it is hit
public:
    virtual Transform* DamageScaleTransform() const = 0;
    virtual float DamageScaleFactor() const = 0;

protected:
    // Protected and not virtual: nobody can delete a unit through this interface.
    ~ITolvaneDamageHighlightUserForUnit() = default;
};

// The damage flash and the buff glow of one object. When it has been idle for a while, it removes itself.
class DamageAndBuffHighlightController {
public:
    static constexpr float HIGHLIGHT_AUTO_TURN_OFF_DELAY = 3, HIT_REDUCE_TIME = 0.25f, REDUCE_SCALE_TIME = 0.25f;
    static constexpr float BUFF_ATTACK_POINT = 0.25f, BUFF_RELEASE_POINT = 0.5f, BUFF_PULSE_TIME = 2,
                           BUFF_FEDEOUT_TIME = 1;

    DamageAndBuffHighlightController();
    ~DamageAndBuffHighlightController();

    void Init(BattleMapObject& battleObject, bool isEnemy, bool allowRimLight);
    void SetupHighlightMaterials();
    // Only the flag changes here; nothing is repainted by this call.
    void SetRimHiglightAllowance(bool allow) { m_allowRimLight = allow; }
    void ApplyScaleAbility(Transform* transform, float factor);
    void DoHighlight();
    void SetBuff(const HighlightColorPair& culmination, const HighlightColorPair& ambient);
    void StopBuff();
    void RestoreBaseMaterials();
    void Release() { RestoreBaseMaterials(); }
    // A caller that does not hold its own shared pointer must not touch the controller after this
    // returns.
    void Update(float deltaTime); // It may destroy this.

private:
    void StepScale(float deltaTime);
    HighlightColorPair StepFlash(float deltaTime);
    HighlightColorPair StepGlow(float deltaTime);

    Handle<BattleMapObject> m_controllerWptr;
    std::vector<Handle<Renderer>> m_RendererArray;
    Ref<PropertyBlock> m_MPB;
    float m_autoTurnOffRemaining = 0;
    bool m_isEnemy = true, m_allowRimLight = true;
    bool m_hitHiglightNow = false, m_isScaleNow = false, m_buffHighlightNow = false, m_buffTurnOn = false;
    float m_hitFedeoutTimeLineValue = 0, m_scaleValue = 0, m_buffTimeLineValue = 0;
    Handle<Transform> m_transform;
    float m_maxScale = 1, m_minScale = 1;
    HighlightColorPair m_buffCulminationColorPair, m_buffAmbientColorPair, m_buffCurrentColorPair;
};

} // namespace orvanta

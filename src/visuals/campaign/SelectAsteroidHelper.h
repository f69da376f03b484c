/*
 * Declares the helper that a caller holds to select something on the asteroid map and the
 * component that animates the ring it loads. Calls go from the helper to the component, and the
 * end of a fade-out comes back as an event. Turning off is gradual, while cleaning up drops the
 * ring at once.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "visuals/campaign/PooledPart.h"

namespace orvanta {

class Renderer;
class SelectAsteroidViewController;

class SelectAsteroidHelper : public RefCounted { // It puts a ring around what is selected on the asteroid map.
public:
    enum class SelectSourceType : int32_t { Asteroid = 0, AsteroidWithBase = 1, ZergBlackHole = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(SelectSourceType, Asteroid, AsteroidWithBase, ZergBlackHole)
    static constexpr char SELECT_EFFECT_NAME[] = "gm_asteroidSelect";

    // A coroutine that may wait for the effect to load. The position and the layer name are taken
    // by value, so they live on in its frame across the wait.
    Task<> TurnOnSelectEffect(SelectSourceType in_sourceType, bool isEnemy, Vector3 position, std::string layer);
    void TurnOffSelectEffect(); // It fades out.
    void CleanupSelectEffect();

private:
    void OnSelectEffectAnimationFadeoutComplite();
    void ShowLook();

    PooledPart _selectEffect{ObjectPrefabType::Effect, "1", /*forceDelete=*/false};
    // Set once the effect has loaded and cleared in CleanupSelectEffect. While it is null, a ring
    // may still be loading.
    Handle<SelectAsteroidViewController> _selectEffectController;
    // _needChangeStateOnly means that the running fade-out belongs to a change of side and is to
    // be followed by a return, not a release.
    bool _prevIsEnemy = false, _needChangeStateOnly = false;
    SelectSourceType _prevAsteroidSourceType{};
};

class SelectAsteroidViewController : public Component { // The ring's parts drop into place one after another.
public:
    struct ColorScheme {
        SelectAsteroidHelper::SelectSourceType SourceType{};
        Color AllyColor{0, 1, 0, 1}, EnemyColor{1, 0, 0, 1};
        BOOST_DESCRIBE_CLASS(ColorScheme, (), (SourceType, AllyColor, EnemyColor), (), ())
    };
    struct SelectAsteroidElement {
        Handle<SceneObject> Element;
        // Seconds on the shared clock before this part starts to lift during a fade-out. When the
        // ring appears, the part lands at this same clock value.
        float StartLiftDelay = 1;
        BOOST_DESCRIBE_CLASS(SelectAsteroidElement, (), (Element, StartLiftDelay), (), ())
    };
    void OnFrame() override;

    std::vector<SelectAsteroidElement> ElementsArray;
    float LiftTimelenght = 1, LiftUpOffset = 2;
    std::vector<ColorScheme> ColorSchemes;
    // Raised at the end of a fade-out, not when the ring has finished appearing.
    Event<> AnimationFadeoutCompliteEvent;

    void SetType(SelectAsteroidHelper::SelectSourceType in_asteroidType, bool in_isEnemy);
    void ResetOnStart();
    void SetStates(bool in_isForward);

private:
    float TotalTime() const;

    float m_currentTime = 0; // 0: the ring shows fully
    // The component starts as complete, so it stays idle until SetStates, SetType or ResetOnStart
    // wakes it.
    bool m_isForward = true, m_animationIsComplite = true;
    Color _color{0, 1, 0, 1};
    BOOST_DESCRIBE_CLASS(SelectAsteroidViewController, (Component),
                         (ElementsArray, LiftTimelenght, LiftUpOffset, ColorSchemes), (), ())
};

} // namespace orvanta

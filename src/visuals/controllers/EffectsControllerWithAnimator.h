#pragma once

#include "engine/scene/DataAsset.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class MapObject;
class Renderer;

enum class STANDART_ANIMATION_STATE_ENUM : int32_t {
    NONE = 0,
    IDLE,
    MOVE,
    ATTACK,
    DEATH,
    KAMIKAZE,
    ACTIVATION,
    WORK,
    CREATE_FROM_FACTORY,
    FEAR,
    DEATH_EPIC,
    IDLE_SPECIAL,
    ATTACK_FLYING,
    DEATH_FEAR
};
BOOST_DESCRIBE_ENUM(STANDART_ANIMATION_STATE_ENUM, NONE, IDLE, MOVE, ATTACK, DEATH, KAMIKAZE, ACTIVATION, WORK,
                    CREATE_FROM_FACTORY, FEAR, DEATH_EPIC, IDLE_SPECIAL, ATTACK_FLYING, DEATH_FEAR)

struct StandartAnimationStateToIndexStruct {
    STANDART_ANIMATION_STATE_ENUM State{};
    int32_t Index = 0; // of the animation group
    float Weight = 0;  // its chance among the rows of the same state
};
BOOST_DESCRIBE_STRUCT(StandartAnimationStateToIndexStruct, (), (State, Index, Weight))

class StandardAnimationStateToIndexMapHolder : public DataAsset { // a state map that many models share
public:
    ~StandardAnimationStateToIndexMapHolder() override;

    std::vector<StandartAnimationStateToIndexStruct> AnimationIndexMap;

    BOOST_DESCRIBE_CLASS(StandardAnimationStateToIndexMapHolder, (DataAsset), (AnimationIndexMap), (), ())
};

// A view that picks an animation group for its object's state, and plays it as fast as the object moves or attacks.
class EffectsControllerWithAnimator : public EffectsControllerBase {
public:
    using STANDART_ANIMATION_STATE_ENUM = orvanta::STANDART_ANIMATION_STATE_ENUM;
    using EffectsControllerBase::OnAnimationChangeImpl;

    ~EffectsControllerWithAnimator() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;
    void OnReleaseImpl() override;

    Handle<AnimatorViewController_OV_Wex> AnimatorVC;            // none: the map object plays named clips itself
    Handle<StandardAnimationStateToIndexMapHolder> AnimationMap; // wins over the own map, unless it is empty
    std::vector<StandartAnimationStateToIndexStruct> AnimationIndexMap;
    Handle<Renderer> MainBody;

    virtual bool UseNewAnimationSystem() const { return bool(AnimatorVC); }
    virtual void OnAnimationChangeImpl(MapObject* parentLogicObj);
    virtual int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state); // -1: there is none
    int32_t GetAnimationIndexByState_forUnitLife(STANDART_ANIMATION_STATE_ENUM state) {
        return GetAnimationIndexByState(state);
    }
    STANDART_ANIMATION_STATE_ENUM GetStandartAnimationStateFromObjectState(MapObject* parentLogicObject) const;

    std::string GetCurrentAnimationNameImpl() const;
    float GetCurrentAnimationTimelenghtImpl() const;
    void ResetLastPlayedAnimationIndex() { _lastPlayedAnimationIndex = -1; } // the next request restarts a loop
    void SetAnimatorUIMode(bool active);

protected:
    int32_t _lastPlayedAnimationIndex = -1;

private:
    struct AnimationStateElementStruct {
        int32_t IndexInDescriptor = 0;
        float WeightRelativePosition = 0; // the upper end of its share of 0 to 1
    };
    using AnimationStateDesc = std::vector<AnimationStateElementStruct>;

    void PrepareAnimationByStateMap();

    std::map<STANDART_ANIMATION_STATE_ENUM, AnimationStateDesc> _animationByStateMap;

    BOOST_DESCRIBE_CLASS(EffectsControllerWithAnimator, (EffectsControllerBase),
                         (AnimatorVC, AnimationMap, AnimationIndexMap, MainBody), (), ())
};

class EffectsControllerWithAnimatorHelper { // for controllers that may be none
public:
    static void OnAnimationChange(EffectsControllerWithAnimator* view, MapObject* parentLogicObj);
    static std::string GetCurrentAnimationName(const EffectsControllerWithAnimator* view);
    static float GetCurrentAnimationTimelenght(const EffectsControllerWithAnimator* view);
};

} // namespace orvanta

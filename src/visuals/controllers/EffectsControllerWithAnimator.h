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
    int32_t Index = 0;
    // It is the chance of the row among those of the same state.
    float Weight = 0;
};
BOOST_DESCRIBE_STRUCT(StandartAnimationStateToIndexStruct, (), (State, Index, Weight))

// Is a state map that many models share.
class StandardAnimationStateToIndexMapHolder : public DataAsset {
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

    // Without one the map object plays named clips itself.
    Handle<AnimatorViewController_OV_Wex> AnimatorVC;
    // It wins over the own map, unless it is empty.
    Handle<StandardAnimationStateToIndexMapHolder> AnimationMap;
    std::vector<StandartAnimationStateToIndexStruct> AnimationIndexMap;
    Handle<Renderer> MainBody;

    virtual bool UseNewAnimationSystem() const { return bool(AnimatorVC); }
    virtual void OnAnimationChangeImpl(MapObject* parentLogicObj);
    // Gives -1 when there is none.
    virtual int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state);
    int32_t GetAnimationIndexByState_forUnitLife(STANDART_ANIMATION_STATE_ENUM state) {
        return GetAnimationIndexByState(state);
    }
    STANDART_ANIMATION_STATE_ENUM GetStandartAnimationStateFromObjectState(MapObject* parentLogicObject) const;

    std::string GetCurrentAnimationNameImpl() const;
    float GetCurrentAnimationTimelenghtImpl() const;
    // The next request then restarts a loop.
    void ResetLastPlayedAnimationIndex() { _lastPlayedAnimationIndex = -1; }
    void SetAnimatorUIMode(bool active);

protected:
    int32_t _lastPlayedAnimationIndex = -1;

private:
    struct AnimationStateElementStruct {
        int32_t IndexInDescriptor = 0;
        // It is the upper end of its share of 0 to 1.
        float WeightRelativePosition = 0;
    };
    using AnimationStateDesc = std::vector<AnimationStateElementStruct>;

    void PrepareAnimationByStateMap();

    std::map<STANDART_ANIMATION_STATE_ENUM, AnimationStateDesc> _animationByStateMap;

    BOOST_DESCRIBE_CLASS(EffectsControllerWithAnimator, (EffectsControllerBase),
                         (AnimatorVC, AnimationMap, AnimationIndexMap, MainBody), (), ())
};

// Serves controllers that may be none.
class EffectsControllerWithAnimatorHelper {
public:
    static void OnAnimationChange(EffectsControllerWithAnimator* view, MapObject* parentLogicObj);
    static std::string GetCurrentAnimationName(const EffectsControllerWithAnimator* view);
    static float GetCurrentAnimationTimelenght(const EffectsControllerWithAnimator* view);
};

} // namespace orvanta

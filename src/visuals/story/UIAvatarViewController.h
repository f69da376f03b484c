/*
 * Lets a form show a character that plays named animations and, when left alone, special idles.
 * The creator holds a prefab name, a prefab type and the name of an animation state, loads the
 * character in a coroutine and keeps handles to its object and its controller. A GUI setup can
 * arrive before the load is done, so the creator remembers it in a flag.
 */
#pragma once

#include "render/pools/ObjectPrefabType.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

// Named here only because a pointer to it is passed; a full definition is not needed for that.
class MapObject;

// A character in a form. It fidgets when left alone.
class UIAvatarViewController : public EffectsControllerWithAnimator {
public:
    struct AnimationMap {
        std::string AnimationStateName;
        int32_t AnimationIndexInDesc = 0;
        std::string SoundName;

        BOOST_DESCRIBE_CLASS(AnimationMap, (), (AnimationStateName, AnimationIndexInDesc, SoundName), (), ())
    };

    ~UIAvatarViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;

    std::vector<AnimationMap> AnimationMapsList;
    Vector2 StartSpecialIdleAnimationTime{5, 10}; // least and most seconds
    std::vector<std::string> SpecialIdleAnimationsStateName;

    void PlayAnimationState(std::string_view stateName, bool instantly);

private:
    Task<> WaitForSpecialIdle();

    RunSlot _specialIdle;

    // The private slot is left out of the description, so code that walks the described members
    // does not see it.
    BOOST_DESCRIBE_CLASS(UIAvatarViewController, (EffectsControllerWithAnimator),
                         (AnimationMapsList, StartSpecialIdleAnimationTime, SpecialIdleAnimationsStateName), (), ())
};

class UIAvatarCreatorViewController : public EffectsControllerBase { // loads such a character below itself
public:
    ~UIAvatarCreatorViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;
    void OnReleaseImpl() override;

    std::string AvatarPrefabName, AnimationStateName;
    ObjectPrefabType AvatarPrefabType{};

private:
    Task<> InstantiateAvatarAsync(CancellationToken token);

    Handle<SceneObject> _avatarObj;
    Handle<UIAvatarViewController> m_avatarController;
    bool _needsGuiSetup = false; // it was asked for while the character loaded
    RunSlot _load;

    BOOST_DESCRIBE_CLASS(UIAvatarCreatorViewController, (EffectsControllerBase),
                         (AvatarPrefabName, AnimationStateName, AvatarPrefabType), (), ())
};

} // namespace orvanta

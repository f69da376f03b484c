/*
 * Declares the beacon of a hero, which keeps its class, skin and code so that it can set itself up
 * again whenever it is enabled. Disabling it cancels the cooldown job, and enabling it starts the
 * job anew through Show.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Animation;
class Image;

// The beacon over what a hero was told to attack. It fills while the order cannot be given again.
class UIHeroControlBubble : public Component {
public:
    ~UIHeroControlBubble() override;
    // Uses the stored values, so nothing happens until a class and a code have been set, in the
    // data or by Setup.
    void OnEnable() override { SetupAndShow(ClassId, SkinClassId, Code); }
    void OnDisable() override { ReleasePerkCooldownJob(); }

    Handle<SceneObject> Root;
    Handle<Animation> AnimationComponent;
    std::string PointerAnimationId, UpMoveAnimationId, IddleAnimationId;
    Handle<Image> HeroIcon, Border, LeftArrow, TopArrow, RightArrow, DownArrow, BigArrow, PerkCooldownBack;
    int32_t ClassId = 0, SkinClassId = 0, Code = 0;

    void SetupAndShow(int32_t classId, int32_t skinClassId, int32_t code);
    void Setup(int32_t classId, int32_t skinClassId, int32_t code);
    void Show();
    void Hide();
    static Color GetColor(int32_t classId);
    static int32_t GetHeroPerkCode(int32_t heroCode);
    static int32_t GetHeroPerkCooldownId(int32_t heroCode);

    // Events at the ends of the clips
    void PointerAnimationCompleted();
    void UpMoveAnimationCompleted();
    // Idle is the last clip of the chain, so nothing follows it.
    void IddleAnimationCompleted() {}

private:
    void SetupColor(int32_t classId);
    void ControlPerkCooldownValues();
    void StartPerkCooldownJob();
    void ReleasePerkCooldownJob();
    Task<> ShowPerkCooldown(CancellationToken token);

    // The ready time starts at 0, so the first real one counts as a change and sets the period.
    int64_t _perkCooldownAt = 0, _cooldownPeriod = 0; // ms
    int32_t _heroPerkCooldownId = 0;
    RunSlot _perkCooldownJob;

    // The three clip handlers are described beside the fields, so reflection can find them by
    // name. Renaming one changes the name under which it is found.
    BOOST_DESCRIBE_CLASS(UIHeroControlBubble, (Component),
                         (Root, AnimationComponent, PointerAnimationId, UpMoveAnimationId, IddleAnimationId, HeroIcon,
                          Border, LeftArrow, TopArrow, RightArrow, DownArrow, BigArrow, PerkCooldownBack,
                          PointerAnimationCompleted, UpMoveAnimationCompleted, IddleAnimationCompleted),
                         (), ())
};

} // namespace orvanta

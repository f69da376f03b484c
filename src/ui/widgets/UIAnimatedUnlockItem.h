#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Animator;
class Image;

class UIAnimatedUnlockItem : public Component { // This lock shakes and opens.
public:
    ~UIAnimatedUnlockItem() override;
    Handle<Animator> Controller;
    Handle<Image> Icon;
    std::string LockedId, UnlockedId; // sprites of the atlases
    Handle<SceneObject> Rays;

    void Play();
    void OnAnimationCompleted(); // The clip calls this at its end.

private:
    BOOST_DESCRIBE_CLASS(UIAnimatedUnlockItem, (Component),
                         (Controller, Icon, LockedId, UnlockedId, Rays, Play, OnAnimationCompleted), (), ())
};

} // namespace orvanta

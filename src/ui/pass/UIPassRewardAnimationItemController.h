#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class RectTransform;

class UIPassRewardAnimationItemController : public Component { // It lets a copy of a claimed reward's icon fly up.
public:
    Handle<RectTransform> ParentToChange;
    Callback<void(bool)> CreateAndPlay(Callback<void()> completed, std::string_view overrideSpriteId,
                                       bool returnOnlyStartToPlayAnimationCallback, bool withScaleItem);
};

} // namespace orvanta

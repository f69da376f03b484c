#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class UISelectableItem;

class SkinItem : public RefCounted, public IScrollItemData { // It stands for one look of a hero or of the ship.
public:
    int32_t ClassId = 0; // The own look has the class of the hero or ship.
    int32_t Level = 0;
    bool ActiveSkin = false, NoSkinItem = false, HeroSkin = true, Ship = false, IsPreviewItem = false;

    std::string Name() const override { return {}; }
    Ref<SkinItem> Clone() const;
};

class UIHeroSkinItemWidget : public UIScrollItem { // It shows one look, and lets the player choose it.
public:
    inline static Event<UIHeroSkinItemWidget&> OnItemClickedEvent;

    Handle<UISelectableItem> Button;
};

} // namespace orvanta

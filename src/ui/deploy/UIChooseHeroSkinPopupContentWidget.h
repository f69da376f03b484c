/*
 * Declares the bubble of hero looks, the widget for one look and the plain record that passes
 * between them. The bubble's owner calls Refresh with the looks, and a tap comes back through a
 * static event that carries the tapped widget.
 */
#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class HorizontalLayoutGroup;
class Image;
class ZoText;

struct PopupChooseHeroSkinItem {
    int32_t HeroClassId = 0;
    int32_t SkinClassId = 0; // 0: the hero's own look
    bool ActiveSkin = false;
    int32_t Level = 0;
    bool NoSkinItem = false;
};

class UIChooseHeroSkinWidget : public Component { // It offers one look of a hero.
public:
    // Shared by all widgets of this type, so a listener tells them apart by the argument and reads
    // the choice from its Data.
    inline static Event<UIChooseHeroSkinWidget&> OnItemClickedEvent;

    Handle<Image> Icon, Border, Back, ActiveSkinIndicator, LevelBack;
    Handle<ZoText> LevelCounter;
    // A copy of the look last given to RefreshBase; empty until then.
    std::optional<PopupChooseHeroSkinItem> Data;

    void RefreshBase(const std::optional<PopupChooseHeroSkinItem>& data);
    void OnItemClicked() { OnItemClickedEvent(*this); }

    BOOST_DESCRIBE_CLASS(UIChooseHeroSkinWidget, (Component),
                         (Icon, Border, Back, ActiveSkinIndicator, LevelBack, LevelCounter, OnItemClicked), (), ())
};

class UIChooseHeroSkinPopupContentWidget : public UIUniversalPopupContent { // This bubble offers all his looks.
public:
    Handle<ZoText> Title;
    // Cloned under the layout whenever there are more looks than widgets.
    Handle<UIChooseHeroSkinWidget> itemTemplate;
    Handle<HorizontalLayoutGroup> layout;

    void Refresh(const std::vector<PopupChooseHeroSkinItem>& looks);

private:
    // Only grows; widgets beyond the current looks are hidden and used again later.
    std::vector<Handle<UIChooseHeroSkinWidget>> _items;

    BOOST_DESCRIBE_CLASS(UIChooseHeroSkinPopupContentWidget, (UIUniversalPopupContent), (Title, itemTemplate, layout),
                         (), ())
};

} // namespace orvanta

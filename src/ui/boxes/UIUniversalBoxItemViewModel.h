/*
 * Holds what one card in a box's deck shows, as properties split by value type: texts and ids,
 * flags, colours, the fragment's own view model and the state of the opening animation.
 * UniversalContainerAnimationView drives a card from outside while a box opens: it hands over the
 * animation state and turns the card active when its turn comes. A click on the info button leaves
 * through one event shared by the whole class.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/boxes/UniversalBox.h"
#include "ui/boxes/UniversalContainerItemAnimationView.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/skins/CardCells.h"

namespace orvanta {

class UniversalBoxItem;
class ZO_Btn;

struct UniversalBoxItemModel {
    Ref<UniversalBoxItem> Item;
    bool IsLoot = false; // It came out of the box; else it only can.
};

// This is a thing in a box, as a card of its deck. The kind of reward chooses the card's logical group.
class UIUniversalBoxItemViewModel : public ViewModel<UniversalBoxItemModel>, public IScrollItemData {
public:
    // Static, so a listener subscribes once for the cards of whatever deck is open; the first
    // argument tells which card was clicked.
    inline static Event<UIUniversalBoxItemViewModel&, ZO_Btn*> OnInfoBtnClickedEvent;

    Property<std::string> IconId, ItemContentCount, RarityActionId, GroupedCardsCount, GroupedRarityDescription,
        CardIconId, BorderId, ChanceText, LogicalGroupIdProperty, PseudoIcon, PseudoDescription, DropChanceCountText,
        DropChancePrefix;
    Property<bool> FullCardCountIsVisible, RarityActionActivity, RotationEffectActivity, InfoButtonActivity,
        GroupedRarityDescriptionActivity, DropChanceGroupVisibility, IsLootMode, ItemActivity;
    Property<Color> RarityBackColor, RarityBackColorFade;
    Property<Ref<DroppedCardFragmentViewModel>> DroppedCardFragmentViewModelProperty; // none for other things
    // Empty until an opening hands over its first state. UniversalContainerItemParams compares by
    // value, so handing over equal parameters is no change of value.
    Property<std::optional<UniversalContainerItemParams>> OpenAnimationViewDataProperty;

    std::string Name() const override { return {}; }
    void UpdateStaticData() override;
    void SetItemActivity(bool isActive) { ItemActivity.SetValue(isActive); }
    void SetOpenAnimationViewData(const UniversalContainerItemParams& animationParams) {
        OpenAnimationViewDataProperty.SetValue(animationParams);
    }
    void OnInfoClicked(ZO_Btn* sender) { OnInfoBtnClickedEvent(*this, sender); }

private:
    void SetupCommon();
    void SetIcon();
    void SetupFullCard();
    void SetupRarity();
    void SetupPseudo();
    void SetupCardFragment();

    // Makes the members reachable by name. A new property or handler must be added to this list as
    // well, or a lookup by name will not find it.
    BOOST_DESCRIBE_CLASS(UIUniversalBoxItemViewModel, (),
                         (IconId, ItemContentCount, RarityActionId, GroupedCardsCount, GroupedRarityDescription,
                          CardIconId, BorderId, ChanceText, LogicalGroupIdProperty, PseudoIcon, PseudoDescription,
                          DropChanceCountText, DropChancePrefix, FullCardCountIsVisible, RarityActionActivity,
                          RotationEffectActivity, InfoButtonActivity, GroupedRarityDescriptionActivity,
                          DropChanceGroupVisibility, IsLootMode, ItemActivity, RarityBackColor, RarityBackColorFade,
                          DroppedCardFragmentViewModelProperty, OpenAnimationViewDataProperty, OnInfoClicked),
                         (), ())
};

} // namespace orvanta

/*
 * Shows a player's profile in a deck and turns clicks into actions for whoever opened the window.
 * RefreshUserProfileInfo either fills the deck or clears it and may show a loading text. Skin
 * clicks arrive through an event shared by all skin widgets, so the form listens only while it is
 * enabled.
 */
#include "ui/profile/UIFormUserProfile.h"

#include "config/texts/DialogStrings.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "features/profile/ProfileArmyData.h"
#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIDeck.h"
#include "ui/skins/UIHeroSkinItemWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormUserProfile> registered;

void UIFormUserProfile::OnEnable() {
    UIFormWithInfoPopup::OnEnable();
    UIHeroSkinItemWidget::OnItemClickedEvent.Add(this, &UIFormUserProfile::OnSkinClick);
}

void UIFormUserProfile::OnDisable() {
    // Must mirror the subscription in OnEnable; otherwise a disabled form would still answer, and
    // each new enabling would add to it.
    UIHeroSkinItemWidget::OnItemClickedEvent.Remove(this, &UIFormUserProfile::OnSkinClick);
    UIFormWithInfoPopup::OnDisable();
}

void UIFormUserProfile::AfterFormOpened() {
    UIFormWithInfoPopup::AfterFormOpened();
    InvokeUIAction(FormOpenedEvent);
}

void UIFormUserProfile::SetupLoadingTextActivity(bool isActive) {
    SetShown(LoadingTextSprite, isActive);
}

void UIFormUserProfile::RefreshUserProfileInfo(const Ref<UserProfileData>& profile, bool showLoadingIfNullProfile,
                                               std::string_view customLoadingMessage) {
    ShowText(LoadingTextSprite, customLoadingMessage.empty() ? std::string_view(GlobalConstants::DialogStrings::Loading)
                                                             : customLoadingMessage);
    // Comes after ShowText so that this line decides the visibility. Without a profile and without
    // the flag, the window stays empty, with no loading text.
    SetupLoadingTextActivity(!profile && showLoadingIfNullProfile);
    if (!profile) return Deck->Clear();
    Deck->Refresh(profile, /*stopMoving=*/false, /*controlZeroAnchoredPosition=*/false);
}

void UIFormUserProfile::ArmyUnitProfileItemClicked(Component* sender) {
    // The sender may sit deep inside the item, so the item is sought upwards from it. A click
    // outside an item, or on one without data, is ignored.
    const auto* item = sender->GetSceneObject().GetComponentAbove<UIArmyUnitProfileItem>();
    if (item && item->Data) InvokeUIAction(ArmyUnitProfileItemClickedEvent, item->Data);
}

void UIFormUserProfile::OnSkinClick(UIHeroSkinItemWidget& widget) {
    if (widget.Data()) InvokeUIAction(ArmySkinClickedEvent, widget.Data());
}

} // namespace orvanta

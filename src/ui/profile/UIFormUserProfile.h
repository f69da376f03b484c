/*
 * Declares the profile window as a set of actions around one deck. The form decides nothing about
 * squads, rankings or closing: each handler just raises its action, and the listener acts on it.
 * Only the clicks on army units and skins carry data, namely the item that was pressed.
 */
#pragma once

#include "engine/base/Ref.h"
#include "features/profile/UserProfileData.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

class Component;
class SkinItem;
class UIDeck;
class UIHeroSkinItemWidget;
class ZoText;

class UIFormUserProfile : public UIFormWithInfoPopup { // a window with a player's profile
public:
    UIAction<> CloseEvent, FormOpenedEvent, ViewTopPlayersEvent, ViewTopSquadsEvent, ViewSearchSquadEvent;
    UIAction<> JoinSquadEvent, ViewSquadEvent;
    UIAction<Ref<ProfileArmyData>> ArmyUnitProfileItemClickedEvent;
    UIAction<Ref<SkinItem>> ArmySkinClickedEvent;
    // Despite its name this is a text; it holds either the standard loading message or a custom
    // one.
    Handle<ZoText> LoadingTextSprite;
    Handle<UIDeck> Deck;

    void OnEnable() override;
    void OnDisable() override;
    void SetupLoadingTextActivity(bool isActive);
    // A null profile is allowed and clears the deck; the flag then decides whether the loading
    // text shows.
    void RefreshUserProfileInfo(const Ref<UserProfileData>& profile, bool showLoadingIfNullProfile,
                                std::string_view customLoadingMessage);

    void Close() { InvokeUIAction(CloseEvent); }
    void ViewSquadClicked() { InvokeUIAction(ViewSquadEvent); }
    void ViewPlayersClicked() { InvokeUIAction(ViewTopPlayersEvent); }
    void ViewSquadsClicked() { InvokeUIAction(ViewTopSquadsEvent); }
    void OnSearchClicked() { InvokeUIAction(ViewSearchSquadEvent); }
    void OnJoinClicked() { InvokeUIAction(JoinSquadEvent); }
    void ArmyUnitProfileItemClicked(Component* sender);

protected:
    void AfterFormOpened() override;

private:
    void OnSkinClick(UIHeroSkinItemWidget& widget);
    // The click handlers are listed so that reflection can find them by name. OnSkinClick is
    // absent because the code subscribes it itself.
    BOOST_DESCRIBE_CLASS(UIFormUserProfile, (UIFormWithInfoPopup),
                         (LoadingTextSprite, Deck, Close, ViewSquadClicked, ViewPlayersClicked, ViewSquadsClicked,
                          OnSearchClicked, OnJoinClicked, ArmyUnitProfileItemClicked),
                         (), ())
};

} // namespace orvanta

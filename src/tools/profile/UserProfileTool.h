/*
 * Declares a tool tied at construction to one player, whose name and id stay fixed for its
 * lifetime. It hooks into ToolBase through the overrides for building forms, starting,
 * unsubscribing and going back. Profile and squad data each have a handler for their arrival, and
 * the profile reference is empty until then, so whatever reads it has to allow for none.
 */
#pragma once

#include "engine/base/Ref.h"
#include "features/profile/UserProfileData.h"
#include "tools/chain/ToolBase.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class RectTransform;
class SkinItem;
class UIFormCommandCenter;
class UIFormUserProfile;
class UISquadTournamentMedalWidget;
class UIUserProfileItemWidget;

// Shows the profile of a player, who is known by his name, his id, or both.
class UserProfileTool : public ToolBase {
public:
    UserProfileTool(MapView* view, std::string userName, std::string userUid, bool showViewSquadButton);
    ~UserProfileTool() override;
    static Ref<UserProfileTool> Create(MapView* view, std::string userName, std::string userUid,
                                       bool showViewSquadButton);
    void BackHandler() override;

protected:
    void AddAllForms() override;
    void Initialize() override;
    void UnsubscribeToEvents() override;

private:
    void SetupFormUserProfile(UIFormUserProfile& form);
    void ProfileReceivedEventHandler(const std::string& key);
    Ref<SquadInfo> KnownSquad() const;
    bool RequestSquadInfo();
    void OnSquadInfoReceivedEventHandler();
    // The default is an empty view, so a caller with nothing to announce can leave the argument
    // out.
    void RefreshForm(std::string_view loadingMessage = {});
    void InProfileWorld(const std::function<void()>& action) const;
    // Only declared here. The two methods below may name it as a return type while it is
    // incomplete, but they can be defined or called only where its full definition is visible.
    struct StandIn;
    StandIn MakeHeroplace(int32_t code, int32_t classId, int32_t skinClass) const;
    StandIn MakeShip(int32_t code, int32_t skinClass) const;
    void OpenUpgradeTool(const Ref<ProfileArmyData>& entry, int32_t skinClass = 0);
    void OpenDrone(const Ref<ProfileArmyData>& drone);
    void OpenSkin(const Ref<SkinItem>& skin);
    void OpenCommandCenter();
    void ViewSquad();
    void JoinSquad();
    void SearchSquad();
    void OpenDebugMenu();
    Task<> CloseSoon();
    void OnLoyaltyInfoClickedEventHandler(UIUserProfileItemWidget& widget);
    using ArrowPosition = UIUniversalPopupWidget::ArrowPosition;
    void ShowInfoPopup(std::string text, RectTransform* place, std::optional<ArrowPosition> arrow = {});
    void ShowMedal(UISquadTournamentMedalWidget& widget);
    void ShowUnlockerTimer(RectTransform* place, int32_t unlockerCode);
    void OnUnlockerLifeTimeElapsed();
    void OnDonateTokenEventEventHandler(UIUserProfileItemWidget& widget);
    void InviteToSquadEventHandler(UIUserProfileItemWidget& widget);

    // Being const, these can be set only in the constructor's initialiser list, so another player
    // needs another tool.
    const std::string _userName, _userUid;
    const bool _showViewSquadButton;
    Ref<UserProfileData> _profile; // none until it has come
    Ref<ProfileCommandCenterViewModel> _commandCenter;
};

} // namespace orvanta

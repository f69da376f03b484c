/*
 * Declares the scroll item for a player's profile, with handles to its parts, templates for the
 * widgets it makes and events for what is clicked. Refresh takes the data and the private Show
 * methods spread it over the handles. Clicks go the other way: a handler raises a static event,
 * and whoever listens acts on it. RefreshItem is the shared step that finds or makes a pooled
 * widget; it is static and public, so it also works on a layout and a pool that belong to someone
 * else.
 */
#pragma once

#include "engine/ui/layout/GridLayoutGroup.h"
#include "features/profile/UserProfileData.h"
#include "ui/forms/FormUtility.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class Image;
class UIArmyUnitProfileItem;
class UIBadgeWidget;
class UIHeroSkinItemWidget;
class UISquadTournamentWidget;
class UIUserProfileAchievementItemWidget;
class ViewModelHolderBase;
class UserProfileDronesView;
class ZO_Btn;
class ZoFontStyle;
class ZoText;

class UIUserProfileItemWidget : public UIScrollItem { // a player's profile
public:
    ~UIUserProfileItemWidget() override;
    // The events are static, so one subscription hears all profile items; the argument tells which
    // item was clicked, and its Data() whose profile it shows.
    inline static Event<UIUserProfileItemWidget&> OnInviteToSquadEvent, OnLoyaltyInfoClickedEvent, OnDonateTokenEvent;
    inline static Event<> OnPlayerItemLevelIconClickedEvent;

    // Shows the data in the widget of that index, or in a new one from the template; the caller keeps it. None: the
    // template has no such widget.
    template <class T>
    static T* RefreshItem(GridLayoutGroup& targetLayout, const SceneObject& prefab, size_t index,
                          std::span<T* const> widgets, const Ref<IScrollItemData>& data) {
        // An index past the end is no error but the request for a new widget: with 1 kept, index 0
        // gives that one and index 1 makes another. The span cannot grow, so a caller that does
        // not store the result gets a new widget again next time.
        T* widget = index < widgets.size() ? widgets[index] : nullptr;
        if (!widget) {
            widget = FormUtility::InstantiateItem<T>(prefab);
            // Leaves before SetParent, so a template without the wanted widget adds nothing to the
            // layout.
            if (!widget) return nullptr;
            widget->GetTransform().SetParent(&targetLayout.GetTransform(), true);
        }
        // Kept and new widgets take the same way from here, so a reused one does not go on showing
        // its former entry.
        widget->RefreshBase(data);
        return widget;
    }

    // The player
    Handle<ZoText> PlayerNameCounter, PlayerLevelCounter, PlayerLastActivityCounter, PlayerFameCounter;
    Handle<ZoText> PlayerCurrentTopRankCounter, PlayerMaximumTopRankCounter, PlayerMaximumFameCounter;
    // The special pair is for fame above the elite bound; the small ones go to the best fame and
    // to the last elite gain.
    Handle<ZoFontStyle> TrophyFontStyle, TrophySpecialFontStyle, TrophySmallFontStyle, TrophySpecialSmallFontStyle;
    Handle<SceneObject> EliteTrophiesGroup;
    Handle<ZoText> EliteTrophiesFameCounter, EliteTrophiesCurrentTopRankCounter, EliteTrophiesInfoLabel;
    Handle<ZoText> EliteTrophiesLastTournamentFameCounter;
    Handle<UISquadTournamentWidget> SquadTournamentWidget;
    Handle<SceneObject> DonateTokensGroup, DonateTokenButtonEffect;
    Handle<ZO_Btn> DonateTokenButton;
    Handle<ZoText> YouHaveTokensLabel;
    // His squad
    Handle<SceneObject> PlayerSquadInfoGroup, NotInSquadGroup, InviteToSquadGroup, LoyaltyInfoButton;
    Handle<UIBadgeWidget> PlayerSquadIcon;
    Handle<ZoText> PlayerSquadNameCounter, PlayerSquadRoleCounter, PlayerSquadLevelCounter;
    Handle<ZoText> PlayerSquadMemberCounterText, PlayerSquadFameText, PlayerSquadTypeText, FameInvestmentText,
        FameInvestmentProgressLabel;
    Handle<ZoText> SquadLoyaltyText;
    // The progress image is driven by its fill amount, from 0 to 1.
    Handle<Image> PlayerSquadTypeIcon, FameInvestmentProgressScale;
    Handle<ZO_Btn> ViewSquadButton, ViewInviteSquadButton;
    // His command center
    Handle<ViewModelHolderBase> _commandCenterViewViewModelHolder;
    Handle<ZO_Btn> CommandCenterButton;
    // His army
    Handle<GridLayoutGroup> ArmyLevelInfoGroup, PerksLevelInfoGroup, HeroLevelInfoGroup, ShipInfoGroup;
    // UnitTemplate is needed for any army grid to be filled. SkinTemplate and FillerTemplate may
    // be absent, and the grid then goes without those cells.
    Handle<SceneObject> UnitTemplate, SkinTemplate, FillerTemplate, Drones;
    Handle<UserProfileDronesView> DronesView;
    // His achievements
    Handle<SceneObject> Achievements, AchievementTemplate;
    Handle<GridLayoutGroup> AchievementsInfoGroup;
    Handle<ZoText> AchievementsCounter;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // Casts anew at each call, so it follows ScrollItemData; callers have to allow for an empty
    // result, as Refresh does.
    Ref<UserProfileData> Data() const { return As<UserProfileData>(ScrollItemData); }
    void ControlInviteToSquadButtonGrayScale(const UserProfileData& data);

    // Works from its argument alone, so the token part can be set again without a full Refresh.
    void SetupDonateLayout(const UserProfileData& data);

    void OnDonateTokenButtonClickedHandler() { OnDonateTokenEvent(*this); }
    void InviteToSquadHandler() { OnInviteToSquadEvent(*this); }
    void LoyaltyInfoClicked() { OnLoyaltyInfoClickedEvent(*this); }
    void OnPlayerItemLevelIconClicked() { OnPlayerItemLevelIconClickedEvent(); }

private:
    // The lists only grow, up to the longest one shown so far. Their order is the order of making,
    // not the place in the layout, which RefreshItems sets each time.
    struct Grid { // what was made for one of the grids, to be used again
        std::vector<UIArmyUnitProfileItem*> Units;
        std::vector<UIHeroSkinItemWidget*> Skins;
        std::vector<SceneObject*> Fillers;
    };
    void ShowPlayer(const UserProfileData& data);
    void ShowSquad(const UserProfileData& data);
    void ShowLoyalty(const UserProfileData& data);
    void ShowAchievements(const UserProfileData& data);
    void ShowDrones(const UserProfileData::Army& drones);
    void RefreshItems(const Handle<GridLayoutGroup>& layout, Grid& grid, const UserProfileData::Army& entries,
                      bool separateRows = false);

    // One pool for each layout; sharing one would take widgets that are children of another
    // layout.
    Grid _army, _perks, _heroes, _ship;
    std::vector<UIUserProfileAchievementItemWidget*> _achievements;
    // Boost.Describe takes the bases, then the public, protected and private members. Code that
    // walks the description sees only what is listed, so a new handle or click handler must be
    // added here; the pools are left out.
    BOOST_DESCRIBE_CLASS(
        UIUserProfileItemWidget, (UIScrollItem),
        (PlayerNameCounter, PlayerLevelCounter, PlayerLastActivityCounter, PlayerFameCounter,
         PlayerCurrentTopRankCounter, PlayerMaximumTopRankCounter, PlayerMaximumFameCounter, TrophyFontStyle,
         TrophySpecialFontStyle, TrophySmallFontStyle, TrophySpecialSmallFontStyle, EliteTrophiesGroup,
         EliteTrophiesFameCounter, EliteTrophiesCurrentTopRankCounter, EliteTrophiesInfoLabel,
         EliteTrophiesLastTournamentFameCounter, SquadTournamentWidget, PlayerSquadInfoGroup, NotInSquadGroup,
         InviteToSquadGroup, LoyaltyInfoButton, PlayerSquadIcon, PlayerSquadNameCounter, PlayerSquadRoleCounter,
         PlayerSquadLevelCounter, PlayerSquadMemberCounterText, PlayerSquadFameText, PlayerSquadTypeText,
         FameInvestmentText, FameInvestmentProgressLabel, SquadLoyaltyText, PlayerSquadTypeIcon,
         FameInvestmentProgressScale, ViewSquadButton, ViewInviteSquadButton, _commandCenterViewViewModelHolder,
         CommandCenterButton, ArmyLevelInfoGroup, PerksLevelInfoGroup, HeroLevelInfoGroup, ShipInfoGroup, UnitTemplate,
         SkinTemplate, FillerTemplate, Drones, DronesView, Achievements, AchievementTemplate, AchievementsInfoGroup,
         AchievementsCounter, DonateTokensGroup, DonateTokenButtonEffect, DonateTokenButton, YouHaveTokensLabel,
         OnDonateTokenButtonClickedHandler, InviteToSquadHandler, LoyaltyInfoClicked, OnPlayerItemLevelIconClicked),
        (), ())
};

} // namespace orvanta

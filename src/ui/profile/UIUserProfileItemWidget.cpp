/*
 * Fills one player's profile item from a UserProfileData on each Refresh. The data goes in turn
 * through the player, squad, token, army, drone and achievement sections, and SetShown takes a
 * condition, so a group shown for one player can go away for the next. Widgets made for army
 * entries and achievements are kept in the item's own pools and used again, so a shorter list
 * hides the rest instead of destroying it. ShowLoyalty is reached only through ShowSquad, once a
 * squad is known.
 */
#include "ui/profile/UIUserProfileItemWidget.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/UIFormUserProfileConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "features/profile/ProfileArmyData.h"
#include "features/profile/UserProfileHelper.h"
#include "features/squad/LoyaltyHelper.h"
#include "features/squad/SquadMembersHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadType.h"
#include "sync/records/UserParams.h"
#include "tools/quests/QuestDetails.h"
#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/profile/ProfileCommandCenterViewModel.h"
#include "ui/profile/UISquadTournamentWidget.h"
#include "ui/profile/UIUserProfileAchievementItemWidget.h"
#include "ui/profile/UserProfileViews.h"
#include "ui/skins/UIHeroSkinItemWidget.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::UIFormUserProfileConstants;

static const Registered<UIUserProfileItemWidget> registered;

// Defined here and not in the header, which only forward-declares the widget types.
UIUserProfileItemWidget::~UIUserProfileItemWidget() = default;

// Anything below 1 counts as no value: 0 and -1 give the NA text, while 1 and up go through
// ToDigitNumber.
static std::string NumberOrNone(int32_t number) {
    return number < 1 ? std::string(GlobalConstants::FormSquadControlConstants::NATextSquadItemWidget)
                      : TextHelper::ToDigitNumber(number);
}

void UIUserProfileItemWidget::Refresh(const Ref<IScrollItemData>& data) {
    UIScrollItem::Refresh(data);
    // Data() reads ScrollItemData and not the argument, so the base class gets the data first.
    // Without a profile the sections stay as they were.
    const Ref<UserProfileData> profile = Data();
    if (!profile) return;
    ShowPlayer(*profile);
    ShowSquad(*profile);
    SetupDonateLayout(*profile);
    if (SquadTournamentWidget) SquadTournamentWidget->Setup(profile->TournamentData);
    // Each layout goes with its own pool, because a kept widget stays parented to the layout it
    // was made for.
    RefreshItems(ArmyLevelInfoGroup, _army, profile->army_info);
    RefreshItems(PerksLevelInfoGroup, _perks, profile->perks_info);
    RefreshItems(HeroLevelInfoGroup, _heroes, profile->heroes_info, /*separateRows=*/true);
    RefreshItems(ShipInfoGroup, _ship, profile->ship_info);
    ShowDrones(UserProfileHelper::GetProfileDronesItems());
    ShowAchievements(*profile);
    if (_commandCenterViewViewModelHolder && profile->CommandCenterViewModel)
        _commandCenterViewViewModelHolder->SetViewModel(profile->CommandCenterViewModel);
    if (CommandCenterButton) CommandCenterButton->SetInteractable(ConfigConstants::profile_cc_level_info == 1);
}

// ---- The player

void UIUserProfileItemWidget::ShowPlayer(const UserProfileData& data) {
    PlayerNameCounter->SetText(data.GetDisplayName());
    PlayerLevelCounter->SetText(TextHelper::ToDigitNumber(data.level));
    // A matching name or the local flag is enough to make the profile one's own, and the last
    // activity is then hidden.
    const bool isOther = data.name != Holder::UserInfo->userName() && !data.is_local_player;
    ShowText(PlayerLastActivityCounter, FormatOrAsIs(Texts::LastActivity.Text(), data.last_activity),
             isOther && data.last_activity > 0);
    PlayerFameCounter->SetText(TextHelper::ToDigitNumber(data.current_fame));
    // The bound itself is not elite: were it 4000, fame 4000 would keep the normal style and 4001
    // get the special one.
    const bool isElite = data.current_fame > ConfigConstants::elite_trophy_bound_value;
    // The elite counter is styled by current_fame as well, not by elite_fame.
    for (const Handle<ZoText>& fame : {PlayerFameCounter, EliteTrophiesFameCounter})
        if (fame) fame->SetZoFontStyle(isElite ? TrophySpecialFontStyle : TrophyFontStyle);
    for (const Handle<ZoText>& fame : {PlayerMaximumFameCounter, EliteTrophiesLastTournamentFameCounter})
        if (fame) fame->SetZoFontStyle(isElite ? TrophySpecialSmallFontStyle : TrophySmallFontStyle);
    const auto place = [](const auto& format, int32_t rank) { return FormatOrAsIs(format.Text(), NumberOrNone(rank)); };
    ShowText(PlayerCurrentTopRankCounter, place(Texts::CurrentPlaceCounterFormat, data.current_rank));
    ShowText(PlayerMaximumTopRankCounter, place(Texts::BestRankCounterFormat, data.best_rank));
    ShowText(PlayerMaximumFameCounter, NumberOrNone(data.best_fame));

    // One value above 0 is enough to show the group. With fame 0 and place 12 it opens, and the
    // fame reads as the NA text.
    const bool hasElite =
        std::max({data.elite_fame, data.elite_old_fame, data.elite_fame_last_added, data.elite_fame_place}) > 0;
    SetShown(EliteTrophiesGroup, hasElite);
    if (!hasElite) return;
    ShowText(EliteTrophiesFameCounter, NumberOrNone(data.elite_fame));
    // The plus goes only before a real gain; 0 gives the NA text alone.
    ShowText(EliteTrophiesLastTournamentFameCounter,
             (data.elite_fame_last_added > 0 ? "+" : "") + NumberOrNone(data.elite_fame_last_added));
    ShowText(EliteTrophiesCurrentTopRankCounter, place(Texts::CurrentPlaceCounterFormat, data.elite_fame_place));
    ShowText(EliteTrophiesInfoLabel,
             FormatOrAsIs(Texts::EliteTrophiesInfoFormatText.Text(),
                          TextHelper::ToDigitNumber(ConfigConstants::elite_trophy_bound_value)));
}

// The button stays, but grey, while no token can be given.
void UIUserProfileItemWidget::SetupDonateLayout(const UserProfileData& data) {
    SetShown(DonateTokensGroup, !data.DonateTokensUnavailable);
    if (data.DonateTokensUnavailable) return;
    // All four conditions must hold: a token count other than 0, the cooldown for this name, no
    // golden pass on the receiving side, and no refusal in CanDonatePassToken. A missing
    // user_params or CanDonatePassToken does not stand in the way.
    const bool canGive = data.YouHavePassTokenCount != 0 && OrvantaPassHelper::CanDonateByCooldown(data.name) &&
                         !(data.user_params && data.user_params->hasGoldenPass) &&
                         (!data.CanDonatePassToken || data.CanDonatePassToken->result);
    UIExtentions::SetGrayScale(DonateTokenButton.Get(), !canGive);
    SetShown(DonateTokenButtonEffect, canGive);
    ShowText(YouHaveTokensLabel, FormatOrAsIs(Texts::HaveTokensText.Text(), data.YouHavePassTokenCount));
}

// ---- His squad

void UIUserProfileItemWidget::ControlInviteToSquadButtonGrayScale(const UserProfileData& data) {
    UIExtentions::SetGrayScale(ViewInviteSquadButton.Get(), !data.InviteToSquadButtonIsAvailable);
}

// Two records are read. The short squad_info picks the group to show and gives name, role, level
// and badge; the fuller Squad may be null, and its counters, type icon and type text are then
// hidden.
void UIUserProfileItemWidget::ShowSquad(const UserProfileData& data) {
    const Ref<SquadBasicInfo>& brief = data.squad_info;
    // Exactly one of these three groups is shown: the first with a squad, the second for the local
    // player without one, the third for another player without one.
    SetShown(PlayerSquadInfoGroup, brief != nullptr);
    SetShown(NotInSquadGroup, !brief && data.is_local_player);
    SetShown(InviteToSquadGroup, !brief && !data.is_local_player);
    SetShown(ViewSquadButton, brief && data.ShowViewSquadButton);
    // Has to come before the return, because the invitation is shown only when there is no squad.
    ControlInviteToSquadButtonGrayScale(data);
    if (!brief) return;
    PlayerSquadNameCounter->SetText(brief->name);
    ShowText(PlayerSquadRoleCounter,
             L10N::GetLocalizedEnumTypeValueSquadMemberRole(static_cast<SquadMemberRole>(brief->role)));
    ShowText(PlayerSquadLevelCounter, std::to_string(brief->lvl));
    PlayerSquadIcon->InitWithBadge(brief->badge);
    PlayerSquadIcon->SetScale(ConfigConstants::badge_progress_icon_only_scale);

    const SquadInfo* squad = data.Squad.get();
    ShowText(PlayerSquadMemberCounterText,
             Format("<size=125%>{0}</size>/{1}", squad ? squad->members_count : 0, ConfigConstants::squad_max_members),
             squad != nullptr);
    ShowText(PlayerSquadFameText, TextHelper::ToDigitNumber(squad ? squad->total_fame : 0), squad != nullptr);
    SetShown(PlayerSquadTypeIcon, squad != nullptr);
    SetShown(PlayerSquadTypeText, squad != nullptr);
    if (squad) {
        const auto type = static_cast<SquadType>(squad->type);
        // Whatever is neither invite_only nor closed counts as open, so a type value unknown here
        // gets the green lock too.
        const bool isOpen = type != SquadType::invite_only && type != SquadType::closed;
        FormUtility::SetImageFromAtlas(PlayerSquadTypeIcon.Get(), isOpen                      ? "ui_icon_lock_green"
                                                                  : type == SquadType::closed ? "ui_icon_lock_red"
                                                                                              : "ui_icon_lock_yellow");
        ShowText(PlayerSquadTypeText, L10N::GetLocalizedEnumTypeValueSquadType(type));
    }
    ShowLoyalty(data);
}

// How much of the fame that he owes his squad he has earned for it.
void UIUserProfileItemWidget::ShowLoyalty(const UserProfileData& data) {
    if (!data.squadStats) return;
    const int32_t earned = data.squadStats->fame_investment;
    SetShown(LoyaltyInfoButton, data.squadStats->LoyaltyEnabled);
    ShowText(SquadLoyaltyText, FormatOrAsIs(Texts::SquadLoyaltyFormat.Text(), data.squadStats->loyalty));
    // Stays 0 without the full squad record or when the player is not found among its members. The
    // bar is then hidden and the text gives only the fame earned.
    int32_t share = 0;
    if (data.Squad) {
        // The members are sorted before the rank is read, since the share is looked up by the
        // member's place.
        data.Squad->SortSquadMembers();
        const Ref<SquadMember> member = data.Squad->GetSquadMember(data.name);
        share = member ? LoyaltyHelper::GetFameToSquadPercentsBySquadMemberPlace(member->rank) : 0;
    }
    SetShown(FameInvestmentProgressScale, share != 0);
    ShowText(FameInvestmentProgressLabel, Texts::FameInvestmentLabel.Text(), share != 0);
    if (share == 0)
        return ShowText(FameInvestmentText,
                        FormatOrAsIs(Texts::FameInvestmentFormat.Text(), TextHelper::ToDigitNumber(earned, true)));
    const int32_t owed = LoyaltyHelper::GetFame(data.current_fame, /*loyaltyPercents=*/100, share);
    ShowText(FameInvestmentText, owed == 0 ? std::string("-")
                                           : Format("{0}/{1}", TextHelper::ToDigitNumber(earned, true),
                                                    TextHelper::ToDigitNumber(owed, true)));
    // The casts keep the fraction: 30 earned of 120 owed fills 0.25, where whole numbers would
    // give 0. 150 of 120 is held at 1, and an owed 0 empties the bar instead of dividing by zero.
    if (FameInvestmentProgressScale)
        FameInvestmentProgressScale->SetFillAmount(
            owed == 0 ? 0 : std::clamp(static_cast<float>(earned) / static_cast<float>(owed), 0.f, 1.f));
}

void UIUserProfileItemWidget::ShowAchievements(const UserProfileData& data) {
    const auto& entries = data.achievements_info;
    SetShown(Achievements, !entries.empty());
    if (entries.empty() || !AchievementsInfoGroup || !AchievementTemplate) return;
    // Runs over the longer of the two lists. With 2 entries and 5 kept rows, rows 0 and 1 are
    // refreshed and 2 to 4 hidden; with 5 entries and 2 kept rows, three new ones are made.
    for (size_t i = 0; i < std::max(entries.size(), _achievements.size()); ++i) {
        const bool isNeeded = i < entries.size();
        if (isNeeded) {
            auto* row = RefreshItem<UIUserProfileAchievementItemWidget>(*AchievementsInfoGroup, *AchievementTemplate, i,
                                                                        _achievements, entries[i]);
            if (i == _achievements.size()) _achievements.push_back(row);
        }
        _achievements[i]->GetSceneObject().SetActive(isNeeded);
    }
    ShowText(AchievementsCounter, FormatOrAsIs(Texts::AchievementsDoneFormatText.Text(),
                                               TextHelper::ToDigitNumber(data.CurrentAchievementsStars),
                                               TextHelper::ToDigitNumber(data.TotalAchievementsStars)));
}

// They come with a laboratory of their own, so a young base has none.
void UIUserProfileItemWidget::ShowDrones(const UserProfileData::Army& drones) {
    // all_of is true for an empty list, so having no drones hides the group just as having only
    // locked ones does.
    SetShown(Drones, !std::ranges::all_of(drones, &ProfileArmyData::IsLocked));
    if (DronesView) DronesView->Refresh(drones);
}

// ---- His army. With separate rows each entry begins one, and its skins follow it.

void UIUserProfileItemWidget::RefreshItems(const Handle<GridLayoutGroup>& layout, Grid& grid,
                                           const UserProfileData::Army& entries, bool separateRows) {
    if (!layout || !UnitTemplate) return;
    SetShown(layout, !entries.empty());
    // All kept objects are hidden first, and put shows again those that this pass uses.
    for (UIArmyUnitProfileItem* item : grid.Units) item->GetSceneObject().SetActive(false);
    for (UIHeroSkinItemWidget* item : grid.Skins) item->GetSceneObject().SetActive(false);
    for (SceneObject* filler : grid.Fillers) filler->SetActive(false);
    int32_t place = 0;
    // One place counter serves units, skins and fillers, because they are pooled by type but must
    // stand mixed in the layout. A unit with two skins takes places 0 to 2, and the next unit
    // takes 3.
    const auto put = [&](SceneObject& object) {
        object.SetActive(true);
        object.GetTransform().SetSiblingIndex(place++);
    };
    size_t units = 0, skins = 0, fillers = 0;
    // The index belongs to the pool passed in. It equals the pool's size just when the widget is
    // new, and only then is the widget stored.
    const auto show = [&]<class T>(std::vector<T*>& widgets, size_t& index, const SceneObject& source,
                                   const Ref<IScrollItemData>& data) {
        T* widget = RefreshItem<T>(*layout, source, index, widgets, data);
        if (index == widgets.size()) widgets.push_back(widget);
        ++index;
        put(widget->GetSceneObject());
    };
    for (const Ref<ProfileArmyData>& entry : entries) {
        show(grid.Units, units, *UnitTemplate, entry);
        // Without a skin template the fillers are left out too, so each entry is its unit alone.
        if (!SkinTemplate) continue;
        for (const Ref<SkinItem>& skin : entry->Skins) show(grid.Skins, skins, *SkinTemplate, skin);
        if (!separateRows || !FillerTemplate) continue;
        // The unit takes one cell and each skin another, and fillers take the rest of the row.
        // With a ConstraintCount of 5 and 2 skins, 5 - 1 - 2 gives 2 fillers; from 4 skins on
        // there are none.
        for (int32_t left = layout->ConstraintCount() - 1 - static_cast<int32_t>(entry->Skins.size()); left > 0;
             --left) {
            if (fillers == grid.Fillers.size()) {
                grid.Fillers.push_back(SceneObject::Instantiate(*FillerTemplate, Vector3{}, Quaternion{}));
                grid.Fillers.back()->GetTransform().SetParent(&layout->GetTransform(), true);
            }
            put(*grid.Fillers[fillers++]);
        }
    }
}

} // namespace orvanta

/*
 * Turns the records of players and squads into the texts, flags and badges that leaderboard rows
 * bind to. UpdateStaticData is the entry for both kinds of row: it reads Model and writes the
 * properties, with the helpers above it formatting places, badges and changes of place. Numbers
 * are formatted here, so the properties mostly hold finished text.
 */
#include "ui/leaderboards/TopRows.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SquadItemWidgetConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "features/leaderboards/TopHelper.h"
#include "localisation/TextHelper.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using namespace GlobalConstants;

static const Registered<TopUserViewViewModelHolder> userHolder;
static const Registered<TopSquadViewViewModelHolder> squadHolder;
static const Registered<UITopUserRow> userRow;
static const Registered<UITopSquadRow> squadRow;
static const BindableViewModel<TopUserViewModelBase> bindableUser;
static const BindableViewModel<TopSquadViewModelBase> bindableSquad;

std::string PlaceText(int32_t place) {
    // Place 0 is still written as a number; only negative places give the text for none.
    return place < 0 ? std::string(FormSquadControlConstants::NATextSquadItemWidget) : TextHelper::ToDigitNumber(place);
}

static BadgeAndScale BadgeOf(const std::optional<SquadBadge>& badge) {
    // A squad without a badge gets a default one, so the property always holds a badge to draw.
    return New<Mvvm2Param<Ref<Badge>, int32_t>>(New<Badge>(badge.value_or(SquadBadge())),
                                                ConfigConstants::badge_scroll_scale);
}

// Positive: it has risen.
static void ShowChange(int32_t change, Property<std::string>& text, Property<std::string>& status,
                       Property<bool>& isNegative) {
    const PositionChangeStatus direction = TopHelper::GetPositionChangeStatus(change);
    // The text loses its sign; the direction is told by the status and the flag alone. A change of
    // -5 is written as 5.
    text.SetValue(TextHelper::ToDigitNumber(std::abs(change)));
    // The empty string is what Boost.Describe returns for a value that has no described name.
    status.SetValue(boost::describe::enum_to_string(direction, ""));
    isNegative.SetValue(direction == PositionChangeStatus::Down);
}

std::string TopUserViewModelBase::GetDisplayName() const {
    if (!Model.User) return {};
    // A missing social name and an empty one are treated alike: both fall back to the player's own
    // name.
    const std::string social = Model.User->SocialName.value_or("");
    return UserParams::NameWithTag(Model.UserParams, social.empty() ? Model.User->Name.ToString() : social);
}

void TopUserViewModelBase::UpdateStaticData() {
    GetTransform.SetValue({this, &TopUserViewModelBase::KeepTransform});
    IsSeparator.SetValue(Model.IsSeparator());
    IsPlayer.SetValue(!Model.IsSeparator());
    // A separator has no User, and RefreshUserInfo would dereference the empty optional. Its
    // remaining properties keep whatever they held.
    if (Model.IsSeparator()) return;
    Selected.SetValue(Model.IsItMe);
    // The player's own row is highlighted and offers no menu.
    MenuButtonIsActive.SetValue(!Model.IsItMe);
    RefreshUserInfo();
    RefreshSquadInfo();
}

void TopUserViewModelBase::RefreshUserInfo() {
    const Halvex::TopUser& user = *Model.User;
    const int32_t place = user.TopPlace.AsPrimitive(), fame = user.Fame.AsPrimitive();
    PlayerName.SetValue(GetDisplayName());
    PlayerFame.SetValue(TextHelper::ToDigitNumber(fame));
    PlayerEliteFameReached.SetValue(Holder::TopHelper->IsEliteFameValue(fame));
    PlayerLevel.SetValue(TextHelper::ToDigitNumber(user.UserLevel.AsPrimitive()));
    PlayerTopPlace.SetValue(PlaceText(place));
    // Smaller places are better, so old minus new is positive for a rise: from 12 to 5 gives 7.
    ShowChange(user.OldTopPlace.AsPrimitive() - place, PlayerTopPlaceChange, PlayerTopPlaceChangeStatus,
               IsNegativePlayerTopPlaceChange);
}

void TopUserViewModelBase::RefreshSquadInfo() {
    IsInSquad.SetValue(Model.Squad.has_value());
    // Name, level and badge are not cleared here, so IsInSquad has to be checked before they are
    // shown.
    if (!Model.Squad) return;
    SquadName.SetValue(Model.Squad->SquadName.ToString());
    SquadLevel.SetValue(Model.Squad->SquadLevel.ToString());
    SquadBadge.SetValue(BadgeOf(Model.Squad->SquadBadge));
}

void TopSquadViewModelBase::UpdateStaticData() {
    const Halvex::TopSquad& squad = Model.Squad;
    GetTransform.SetValue({this, &TopSquadViewModelBase::KeepTransform});
    Selected.SetValue(Model.IsItOurs);
    MenuButtonIsActive.SetValue(!Model.IsItOurs);
    SquadName.SetValue(squad.SquadName.ToString());
    SquadLevel.SetValue(squad.SquadLevel.ToString());
    SquadBadge.SetValue(BadgeOf(squad.SquadBadge));
    // With 12 members and a limit of 50 this would read 12/50.
    SquadMembersCount.SetValue(Format("{0}/{1}", squad.MembersCount, ConfigConstants::squad_max_members));
    SquadMembersLabel.SetValue(SquadItemWidgetConstants::MembersText);
    SquadFame.SetValue(TextHelper::ToDigitNumber(squad.TotalFame.AsPrimitive()));
    SquadTopPlace.SetValue(PlaceText(squad.Place.AsPrimitive()));
    // The status and the flag go into properties named after the player, though they describe the
    // squad. A fall from 3 to 8 gives -5.
    ShowChange(squad.OldPlace.AsPrimitive() - squad.Place.AsPrimitive(), SquadTopPlaceChange,
               PlayerTopPlaceChangeStatus, IsNegativePlayerTopPlaceChange);
}

} // namespace orvanta

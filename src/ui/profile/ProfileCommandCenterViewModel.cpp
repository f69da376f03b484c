/*
 * Fills the view of a command center with its level, icon and model and with two ratings measured
 * against that level. The codes and ratings are first read in the player's own world, then the
 * texts and bars are built from the copies. ShowRating does the same work for attack and defence.
 */
#include "ui/profile/ProfileCommandCenterViewModel.h"

#include "battle/objects/MapObjectType.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

static const Registered<ProfileCommandCenterViewModelHolder> holder;
static const BindableViewModel<ProfileCommandCenterViewModel> bindableModel;

std::string ProfileCommandCenterViewModel::GetCommandCenterIcon(int32_t level) {
    // All levels below 12 share one icon, 12 has its own, and 13 and above share the last.
    if (level < 12) return "40100";
    return std::string(level == 12 ? GlobalConstants::Cc12IconId : GlobalConstants::Cc13IconId);
}

// Ratings are hundredths of a level.
void ProfileCommandCenterViewModel::ShowRating(int32_t rating, const Rating& shown, Ref<ProgressBarViewModel>& bar) {
    // At level 12 a rating of 1234 is shown as 12.34 and fills 0.34 of the bar, or 34.00%. A
    // rating of 1150 gives -0.5, so the bar is empty and IsLow is set.
    const float progress = GetProgressLevel(Model->cc_level, rating);
    const float fill = std::clamp(progress, 0.f, 1.f);
    // The two decimals are taken digit by digit, so 1405 keeps its zero and becomes 14.05.
    shown.Text.SetValue(TextHelper::WithDecimalSign(Format("{0}.{1}{2}", rating / 100, rating / 10 % 10, rating % 10)));
    shown.Fill.SetValue(fill);
    shown.IsLow.SetValue(progress < 0);
    // bar refers to a member, which keeps the new bar alive after this call; the args below are
    // built from its bare pointer.
    bar = New<ProgressBarViewModel>(fill, 0.f, 1.f);
    bar->ProgressFormat = [](const ProgressBarViewModel&, float value) {
        return TextHelper::WithDecimalSign(Format("{0:0.00}%", value * 100));
    };
    shown.Progress.SetValue(New<ProgressBarChangeArgs>(bar.get(), /*isInstantly=*/true));
}

void ProfileCommandCenterViewModel::UpdateStaticData() {
    if (!Model) return;
    LibModel& model = *Holder::LibModel;
    int32_t attack = 0, defence = 0;
    model.ExecuteOnWorld(Model->Data, [&] {
        // On the map it has its next level's code while it is upgraded.
        const int32_t reached = model.Get(WorldSections::User, "upgrades", "40100");
        // A zero means that no reached level is recorded, and the code on the map is used.
        CommandCenterCode = reached != 0 ? reached : model.Get(WorldSections::Map, "1", "code");
        attack = model.Get(WorldSections::User, "mm_data", "attack_cc_level");
        defence = model.Get(WorldSections::User, "mm_data", "defence_cc_level");
    });
    const int32_t level = Model->cc_level;
    CommandCenterTitle.SetValue(FormatOrAsIs(Texts::CommandCenterProgressTitle.Text(), level));
    AttackProgressLabel.SetValue(Texts::CommandCenterAttackRating);
    DefenceProgressLabel.SetValue(Texts::CommandCenterDefenceRating);
    Description.SetValue(Texts::CommandCenterRatingDescription);
    ShowRating(attack, {AttackProgress, AttackLevel, AttackProgressLevel, LowAttackLevelActivity}, _attackBar);
    ShowRating(defence, {DefenceProgress, DefenceLevel, DefenceProgressLevel, LowDefenceLevelActivity}, _defenceBar);
    CommandCenterLabel.SetValue(L10N::GetLocalizedEnumTypeValueMapObjectType(MapObjectType::CommandCenter));
    CommandCenterLevel.SetValue(TextHelper::ToDigitNumber(level));
    CommandCenterIcon.SetValue(GetCommandCenterIcon(level));
    // Without a code the earlier path is left alone. A code of 40112 gives "MapObjects/40112.1".
    if (CommandCenterCode != 0) CommandCenterModelData.SetValue(Format("MapObjects/{0}.1", CommandCenterCode));
}

} // namespace orvanta

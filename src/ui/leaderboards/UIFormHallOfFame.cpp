/*
 * Fills the Hall of Fame's view models with ready-to-show values and registers its widgets,
 * holders and bindable types through static objects. The form's model gives a list of squads; the
 * form view model makes one row view model for each of them, hands it the squad through SetModel
 * and puts the rows into Squads together. Each row then derives its texts, visibility and
 * transparency from that one squad and from the server time.
 */
#include "ui/leaderboards/UIFormHallOfFame.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormTopConstants.h"
#include "config/texts/FormUtilityConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "sync/queue/SyncQueue.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using Texts = GlobalConstants::FormTopConstants;

static const Registered<HallOfFameItemViewModelHolder> itemHolder;
static const Registered<UIFormHallOfFameViewModelHolder> formHolder;
static const Registered<UIHallOfFameItemWidget> itemWidget;
static const Registered<UIFormHallOfFame> form;
static const BindableViewModel<HallOfFameItemViewModel> bindableItem;
static const BindableViewModel<FormHallOfFameViewModel> bindableForm;

void HallOfFameItemViewModel::UpdateStaticData() {
    Badge.SetValue(New<Mvvm2Param<Ref<orvanta::Badge>, int32_t>>(Model.Badge, BADGE_SCALE));
    SquadLevel.SetValue(std::to_string(Model.SquadLevel));
    SquadName.SetValue(Model.SquadName);
    SquadFame.SetValue(TextHelper::ToDigitNumber(Model.SquadPoints));
    // Two patterns around the same time value: the first shows it bare, the second puts the word
    // from FormUtilityConstants after it.
    TimeInPastFutureStrings.SetValue({"{0}", "{0} " + std::string(GlobalConstants::FormUtilityConstants::ago)});
    // The end second itself does not count as over yet. With TournamentEndAt at 1000, the row
    // reads JustNow while the server time is 1000, and at 1001 it gets the time tag "#@1000##".
    const bool isOver = Model.TournamentEndAt < StaticDependenciesHolder::SyncQueue->ServerTimeSec();
    LastDate.SetValue(isOver ? Format("#@{0}##", Model.TournamentEndAt)
                             : std::string(GlobalConstants::FormSquadControlConstants::JustNow));
    ButtonText.SetValue(Texts::HallOfFameButtonText);
    // The title stands on places 1 and 2 but not from 3 on. Place 1 reads as the record holder at
    // full alpha, place 2 as HallOfFamePretendent at 0.5.
    RecordHoldersTitleVisibility.SetValue(Model.Place < 3);
    IsFirstPlace.SetValue(Model.Place == 1);
    CoupAlphaValue.SetValue(Model.Place == 1 ? 1.f : 0.5f);
    RecordHoldersTitle.SetValue(Model.Place == 1 ? Texts::HallOfFameRecordHolder : Texts::HallOfFamePretendent);
}

void FormHallOfFameViewModel::UpdateStaticData() {
    Title.SetValue(Texts::FameHallTitle);
    // An absent list and an empty one mean different things: absent gives the loading text, empty
    // gives the localised "fst_no_data". The label is active in both cases and goes off once there
    // is at least one squad.
    LoadingLabel.SetValue(Model.SquadsInfo ? L10N::GetLocalizedOrInputValue("fst_no_data")
                                           : std::string(GlobalConstants::DialogStrings::Loading));
    LoadingLabelIsActive.SetValue(!Model.SquadsInfo || Model.SquadsInfo->empty());
    std::vector<Ref<HallOfFameItemViewModel>> rows;
    // value_or returns a temporary vector which lives until the loop ends, so the references to
    // its elements hold. Without a list the loop runs zero times and SetRange gets an empty
    // vector, which leaves no rows from an earlier model.
    for (const HallOfFameSquadInfo& squad : Model.SquadsInfo.value_or(std::vector<HallOfFameSquadInfo>())) {
        rows.push_back(New<HallOfFameItemViewModel>());
        rows.back()->SetModel(squad);
    }
    Squads.SetRange(std::move(rows));
}

} // namespace orvanta

/*
 * Declares the data of the winning squads and the view models that present it, one for the form
 * and one for each row. A HallOfFameDataModel carries the squads into the form's view model, which
 * keeps the row view models in a scroll list. Clicks travel the other way: a row raises a static
 * event with its squad, while the form passes closing and scroll events to its own actions. The
 * description macros list the members by name for reflection, so they have to follow the
 * declarations.
 */
#pragma once

#include "sync/records/Badge.h"
#include "ui/forms/UIForm.h"
#include "ui/leaderboards/TopRows.h"
#include "ui/mvvm/ViewModelList.h"

namespace orvanta {

// A squad that has won a tournament.
struct HallOfFameSquadInfo {
    int32_t Place = 0; // 1: it has won the last one
    Ref<orvanta::Badge> Badge;
    std::string SquadName;
    int32_t TournamentEndAt = 0; // server seconds
    // SquadPoints, not SquadFame, is the number that the row's fame text is made from.
    int32_t SquadFame = 0, SquadId = 0, SquadLevel = 0, SquadTournamentId = 0, SquadPoints = 0;
};

class HallOfFameItemViewModel : public ViewModel<HallOfFameSquadInfo>, public IScrollItemData {
public:
    static constexpr int32_t BADGE_SCALE = 100;
    // Static, so one subscription hears the clicks of every row. The argument tells which squad
    // was clicked, and a subscriber has to remove itself when it no longer wants them.
    inline static Event<const HallOfFameSquadInfo&> OnSquadInfoEvent;

    Property<BadgeAndScale> Badge;
    Property<std::string> SquadLevel, SquadName, LastDate, SquadFame, RecordHoldersTitle, ButtonText;
    Property<bool> RecordHoldersTitleVisibility, IsFirstPlace;
    Property<float> CoupAlphaValue;
    Property<std::vector<std::string>> TimeInPastFutureStrings;

    std::string Name() const override { return {}; }
    void UpdateStaticData() override;
    void OnSquadButtonClick() { OnSquadInfoEvent(Model); }

private:
    // Boost.Describe knows just the members listed here. A property or click method that is added
    // or renamed above must be changed in this list too, or a lookup by name through the
    // description will not find it.
    BOOST_DESCRIBE_CLASS(HallOfFameItemViewModel, (),
                         (Badge, SquadLevel, SquadName, LastDate, SquadFame, RecordHoldersTitle, ButtonText,
                          RecordHoldersTitleVisibility, IsFirstPlace, CoupAlphaValue, TimeInPastFutureStrings,
                          OnSquadButtonClick),
                         (), ())
};

struct HallOfFameDataModel {
    // An empty vector is a finished load without winners, so it must not stand in for the missing
    // value: the form shows another text for each.
    std::optional<std::vector<HallOfFameSquadInfo>> SquadsInfo; // none while they load
};

class FormHallOfFameViewModel : public ViewModel<HallOfFameDataModel> {
public:
    UIAction<> OnCloseEvent, OnScrollPopulatedEvent;
    Property<std::string> Title, LoadingLabel;
    Property<bool> LoadingLabelIsActive;
    ScrollItemDataViewList<HallOfFameItemViewModel> Squads;

    void UpdateStaticData() override;
    // The action receives this view model as the sender. OnScrollPopulated does the same and adds
    // the value it was given.
    void OnClose() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    void OnScrollPopulated(const Value& sender) {
        OnScrollPopulatedEvent.ActionReference()(UIEventArgsWithObj(this, sender));
    }

private:
    // The two actions are left out of this list, while the methods that raise them are in it.
    BOOST_DESCRIBE_CLASS(FormHallOfFameViewModel, (),
                         (Title, LoadingLabel, LoadingLabelIsActive, Squads, OnClose, OnScrollPopulated), (), ())
};

class HallOfFameItemViewModelHolder : public ViewModelHolder<HallOfFameItemViewModel> {
    BOOST_DESCRIBE_CLASS(HallOfFameItemViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class UIFormHallOfFameViewModelHolder : public ViewModelHolder<FormHallOfFameViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormHallOfFameViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class UIHallOfFameItemWidget : public UIViewModelScrollItem<HallOfFameItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIHallOfFameItemWidget, (UIScrollItem), (), (), ())
};
class UIFormHallOfFame : public UIForm { // the winners of past tournaments
    BOOST_DESCRIBE_CLASS(UIFormHallOfFame, (UIForm), (), (), ())
};

} // namespace orvanta

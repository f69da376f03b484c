/*
 * Declares the resource panel of the zerg base: a model with the numbers, a view model that shows
 * them and the form. The numbers come either from the live game through Refresh or, in the
 * Tutorial mode, from the AddSet methods. The tutorial has to switch SetValuesMode first, or the
 * next refresh overwrites what it set.
 */
#pragma once

#include "config/ColorsValues.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/mvvm/views/TextViews.h"

namespace orvanta {

class ToolBase;

class RuzozResourcesModel : public RefCounted { // the numbers of the zerg base, or those of its tutorial
public:
    // Picked by Refresh from the tool's view; it decides where the panel stands.
    enum class Modes : int32_t { ZergBase = 0, Zikkurate = 1 };
    enum class SetValuesModes : int32_t { Normal = 0, Tutorial = 1 };

    Modes Mode{};
    SetValuesModes SetValuesMode{}; // In the tutorial's mode a refresh keeps its numbers.
    // Raw numbers; the counter texts below are made from them in Refresh and do not follow a
    // change by themselves.
    int32_t UnitsBuilt = 0, UnitsBuildLimit = 0, Larva = 0, LarvaLimit = 0, Nucleotids = 0;
    std::string LarvaCounterText, ArmyCounterText;
    // Taken from the last refresh, and used only if the number of nucleotides has changed since it
    // was last shown.
    bool NucleotidsGlowAnimation = false;
    ColorsValues ArmyIndicatorColor = ColorsValues::None, LarvaIndicatorColor = ColorsValues::None;

    // A null tool is logged and changes nothing.
    void Refresh(ToolBase* tool, bool nucleotidsGlowAnimation);

    // They add to a number, or set it. The next refresh shows it.
    void AddSetUnitsBuildLimitTutorial(int32_t value, bool setValue) { Change(UnitsBuildLimit, value, setValue); }
    void AddSetUnitsBuildTutorial(int32_t value, bool setValue) {
        // Capped by the current limit, so the limit has to be set first: building 5 against a
        // limit of 0 gives 0.
        Change(UnitsBuilt, value, setValue, UnitsBuildLimit);
    }
    void AddSetLarvaLimitTutorial(int32_t value, bool setValue) { Change(LarvaLimit, value, setValue); }
    // Capped by LarvaLimit in the same way. Lowering a limit later does not lower the number by
    // itself.
    void AddSetLarvaTutorial(int32_t value, bool setValue) { Change(Larva, value, setValue, LarvaLimit); }
    void AddSetNucleotidsTutorial(int32_t value, bool setValue) { Change(Nucleotids, value, setValue); }

private:
    static void Change(int32_t& number, int32_t value, bool setValue,
                       int32_t limit = std::numeric_limits<int32_t>::max()) {
        // Adding 5 to 8 with a limit of 10 gives 13, which is cut to 10; setting -3 gives 0. The
        // inner max keeps the upper bound from falling below 0, as std::clamp needs its bounds in
        // order.
        number = std::clamp(setValue ? value : number + value, 0, std::max(limit, 0));
    }
};

class RuzozResourcesViewModel : public ViewModel<Ref<RuzozResourcesModel>> {
public:
    // They carry the button, so that a popup can be placed at it.
    UIAction<RectTransform*> NucleotoidsClickedEvent, LarvaClickedEvent, ArmyInfoEvent; // the button that was pressed
    UIAction<> ArmyManagementEvent;
    Property<std::string> LarvaTitleText, ArmyTitleText, NucleotoidsTitleText;
    Property<Ref<CounterTextData>> NucleotidsCounterProperty;
    Property<std::string> LarvaCounterText, ArmyCounterText;
    Property<ColorsValues> LarvaCounterIndicator, ArmyCounterIndicator;
    InfoPopup ShowHideInfoPopup;
    // Depends on the model's Mode, as does the flag below.
    Property<Vector2> FormPosition;
    Property<bool> IsBelowGoods;

    void UpdateStaticData() override;
    void OnNucleotoidsClicked(const Value& button) { Tell(NucleotoidsClickedEvent, button); }
    void OnLarvaClicked(const Value& button) { Tell(LarvaClickedEvent, button); }
    void OnArmyInfoClicked(const Value& button) { Tell(ArmyInfoEvent, button); }
    void OnArmyManagementClicked() { ArmyManagementEvent.ActionReference()(UIEventArgs(this)); }

private:
    // Turns the view's Value into a rectangle before the event goes out; it needs nothing of the
    // object and so is static.
    static void Tell(const UIAction<RectTransform*>& event, const Value& button) {
        event.ActionReference()(InfoPopup::TargetOf(button));
    }

    // Empty until the first update, which tells "nothing shown yet" from a shown 0.
    std::optional<int32_t> _shownNucleotids;
    // Only what is listed here can be found by name; the events and the remembered number are left
    // out.
    BOOST_DESCRIBE_CLASS(RuzozResourcesViewModel, (),
                         (LarvaTitleText, ArmyTitleText, NucleotoidsTitleText, NucleotidsCounterProperty,
                          LarvaCounterText, LarvaCounterIndicator, ArmyCounterText, ArmyCounterIndicator,
                          ShowHideInfoPopup, FormPosition, IsBelowGoods, OnNucleotoidsClicked, OnLarvaClicked,
                          OnArmyInfoClicked, OnArmyManagementClicked),
                         (), ())
};

// Gives the view model's holder a type of its own to register.
class UIFormRuzozResourcesHolder : public ViewModelHolder<RuzozResourcesViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormRuzozResourcesHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormRuzozResources : public UIForm { // nucleotides, larvae and army, on the zerg base and the ziggurat
    BOOST_DESCRIBE_CLASS(UIFormRuzozResources, (UIForm), (), (), ())
};

} // namespace orvanta

/*
 * Declares the ranking from the data of a row up to the widget that holds the list. The rating
 * view model asks its static loader for a MicroPassTopSquads, turns it into row models and owns
 * the resulting element view models. Clicks on rows travel the other way: an element raises a
 * static event with itself and its button, the widget opens the menu there, and the menu's choice
 * leaves as a squad id.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "net/messages/TopMessages.h"
#include "ui/micropass/MicroPassModels.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/CounterViews.h"
#include "ui/scroll/FlexibleScrollView.h"
#include "ui/scroll/UIFlexibleScrollItem.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class UIButtonsMenu;
class UIScrollList;
class ZO_Btn;

// The plain values of one row. A gap between groups is the same type with IsEmpty set and the
// defaults elsewhere.
struct MicroPassRatingElementModel {
    // Rows fills Place and TopPlace from the same rank: Place is the number that is printed,
    // TopPlace the one compared with OldTopPlace.
    int32_t SquadId = 0, Place = 0, Points = 0;
    bool IsMySquad = false, ShowOddBackground = false, IsEmpty = false; // empty: it parts two groups
    std::string Name;
    Halvex::TopPlace TopPlace, OldTopPlace; // 0: it had none
    SquadBadge Badge;
    // Copied into every squad row so that the widget can tell whether a pressed pass button
    // belongs to the selected squad. It stays 0 in a gap.
    int32_t MicroPassCode = 0;
};

class MicroPassRatingElementViewModel : public ViewModel<MicroPassRatingElementModel>, public IScrollItemData {
public:
    // Shared by all rows. The button comes along because the menu is aligned to it.
    inline static Event<MicroPassRatingElementViewModel&, ZO_Btn*> OnClickedEvent;
    explicit MicroPassRatingElementViewModel(MicroPassRatingElementModel model) { SetModel(std::move(model)); }
    ~MicroPassRatingElementViewModel() override;

    Property<std::string> Place, SquadName, Points, PlayerTopPlaceChange, PlayerTopPlaceChangeStatus;
    // IsEmpty and IsSquad are opposites; in a gap row they are the only properties filled.
    Property<bool> IsMySquad, ShowOddBackground, IsNegativePlayerTopPlaceChange, IsEmpty, IsSquad;
    Property<Ref<Mvvm2Param<Ref<orvanta::Badge>, int32_t>>> Badge;

    // Built from the Place property, so it is complete once UpdateStaticData has run: place 3
    // gives squad_3.
    std::string Name() const override { return Model.IsEmpty ? "" : "squad_" + Place.Value(); }
    void UpdateStaticData() override;
    void OnSquadButtonClicked(ZO_Btn* button) { OnClickedEvent(*this, button); }

private:
    BOOST_DESCRIBE_CLASS(MicroPassRatingElementViewModel, (),
                         (Place, SquadName, Points, PlayerTopPlaceChange, PlayerTopPlaceChangeStatus, IsMySquad,
                          ShowOddBackground, IsNegativePlayerTopPlaceChange, IsEmpty, IsSquad, Badge,
                          OnSquadButtonClicked),
                         (), ())
};

class MicroPassRatingElementViewModelHolder : public ViewModelHolder<MicroPassRatingElementViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassRatingElementViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class MicroPassRatingElementWidget : public UIViewModelScrollItem<MicroPassRatingElementViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassRatingElementWidget, (UIScrollItem), (), (), ())
};

// The loader's answer. IsCancelled and an empty Items differ: the first ends the load quietly, the
// second shows the error text.
struct MicroPassTopSquads {
    bool IsCancelled = false;
    std::vector<Halvex::TopSquadsForMicropassItem> Items;
    std::string Time; // at which the server made the ranking
};

// The squads with the most points of a pass, in the server's groups.
class MicroPassRatingViewModel : public ViewModel<MicroPassTopSquadsItem>, public IUpdatableViewModel {
public:
    using Load = Task<MicroPassTopSquads>(std::string passId, Callback<void()> startsLoading);
    // A single callback and not an event, since its returned task is awaited. It may be unset, and
    // LoadSquads checks for that.
    inline static Callback<Load> LoadTopSquadsEvent;
    MicroPassRatingViewModel(MicroPassTopSquadsItem model, int32_t microPassCode);
    ~MicroPassRatingViewModel() override;

    ScrollItemDataViewList<MicroPassRatingElementViewModel> Items;
    Property<std::string> ResourceIcon, ErrorText, RankText, SquadText, TopSquadGeneratedAt;
    // ShowProgress comes from the model, while the other three follow the course of LoadSquads.
    Property<bool> ShowLoading, ShowHeader, ShowErrorText, ShowProgress;

    void UpdateStaticData() override;
    // Returns before the ranking has arrived; the outcome shows up in the properties.
    void Update() override { LoadSquads().Forget(); }
    // Static and dependent on its arguments alone, so the layout can be checked without a view
    // model or a loader.
    static std::vector<MicroPassRatingElementModel> Rows(const std::vector<Halvex::TopSquadsForMicropassItem>& squads,
                                                         int32_t microPassCode);

private:
    Task<> LoadSquads();

    // Set in the initialiser list, before the constructor body sets the model. It is handed on to
    // each squad row.
    const int32_t _microPassCode;
    BOOST_DESCRIBE_CLASS(MicroPassRatingViewModel, (),
                         (Items, ResourceIcon, ErrorText, RankText, SquadText, TopSquadGeneratedAt, ShowLoading,
                          ShowHeader, ShowErrorText, ShowProgress),
                         (), ())
};

class MicroPassRatingViewModelHolder : public ViewModelHolder<MicroPassRatingViewModel> {
    BOOST_DESCRIBE_CLASS(MicroPassRatingViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class MicroPassRatingWidget : public FlexibleScrollWidget { // It shows a menu beside the squad that the player taps.
public:
    inline static Event<int32_t> OnSquadInfoClickedEvent; // the squad's id
    // This handle and the next may be empty, and the code tests them before use.
    Handle<UIButtonsMenu> selectedItemWidgetMenu;
    Handle<UIScrollList> topSquadsScroll;

    // Some of the events are static and outlive the widget, so what is connected here must be
    // disconnected in OnRemoved, or they would still call a removed widget.
    void OnCreate() override { Listen(true); }
    void OnRemoved() override { Listen(false); }
    void OnSquadInfoClicked();

private:
    void Listen(bool listen);
    void OnSquadClicked(MicroPassRatingElementViewModel& squad, ZO_Btn* button);
    void OnScrollMoved(UIScrollList& list);
    void OnWheel() { HideMenu(/*animation=*/true); }
    void OnRowsMoved(ZoFlexibleScroll* rows, Vector2);
    void OnMicroPassButtonClicked(int32_t code);
    void HideMenu(bool animation);

    // An owning reference: the squad stays valid even if a reload replaces the rows while its menu
    // is open.
    Ref<MicroPassRatingElementViewModel> _selected;
    BOOST_DESCRIBE_CLASS(MicroPassRatingWidget, (FlexibleScrollWidget),
                         (selectedItemWidgetMenu, topSquadsScroll, OnSquadInfoClicked), (), ())
};

} // namespace orvanta

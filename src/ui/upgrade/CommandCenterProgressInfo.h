/*
 * Declares the data, view models and widgets of a form with two lists, one of level tabs and one
 * of entries. Data flows one way: UpdateStaticData copies a model into properties, and the view
 * models of the tabs and entries are made from the lists in the screen's model. Choosing a tab and
 * setting the player's level are separate paths, and neither triggers the other. The holder and
 * scroll item classes give each view model a concrete type on the view's side.
 */
#pragma once
// This screen lists what each level of the command center brings, under a strip of the levels.

#include "engine/ui/layout/LayoutGroup.h"
#include "model/world/Label.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

// The kind of background decides the insets of the picture and its back. Normal is 0 and so the
// value of a model that names none.
enum class ColonistBackType : int32_t { Normal = 0, Long = 1 };
BOOST_DESCRIBE_ENUM(ColonistBackType, Normal, Long)

struct CommandCenterLevelProgressModel {
    std::string iconId;
    Label title;
    BOOST_DESCRIBE_CLASS(CommandCenterLevelProgressModel, (), (iconId, title), (), ())
};

// Counted by reference because the screen's model and the entry's view model share one object,
// whereas a level's model is a plain value.
struct CommandCenterProgressInfoItemModel : RefCounted {
    Label title, description;
    // An entry is dimmed while the player's level is below ccLevel, and the list scrolls to the
    // first entry whose ccLevel matches.
    int32_t ccLevel = 0, code = 0;
    std::string icon, backId;
    ColonistBackType backType{};
    BOOST_DESCRIBE_CLASS(CommandCenterProgressInfoItemModel, (),
                         (title, description, ccLevel, code, icon, backId, backType), (), ())
};

struct CommandCenterProgressInfoModel {
    Label title;
    // The key of a localised pattern, not the title itself; the number of the chosen level is put
    // into it.
    std::string commandCenterTitleFormatKey;
    std::vector<CommandCenterLevelProgressModel> ccItems; // Level 1 is the first.
    // The order counts: entries are listed as they stand here, and scrolling to a level stops at
    // its first one.
    std::vector<Ref<CommandCenterProgressInfoItemModel>> items;
    Ref<UIButtonModel> closeButton;
    BOOST_DESCRIBE_CLASS(CommandCenterProgressInfoModel, (),
                         (title, commandCenterTitleFormatKey, ccItems, items, closeButton), (), ())
};

class CommandCenterLevelProgressInfoViewModel : public ViewModel<CommandCenterLevelProgressModel>,
                                                public IScrollItemData {
public:
    Property<std::string> IconId, Title;
    // Set on all tabs together by SelectCommandCenterItem, so that at most one is true after a
    // choice.
    Property<bool> Selected;

    void UpdateStaticData() override;
    std::string Name() const override { return {}; }
    void SelectToggle(bool selected) { Selected.SetValue(selected); }
    BOOST_DESCRIBE_CLASS(CommandCenterLevelProgressInfoViewModel, (), (IconId, Title, Selected), (), ())
};

// An entry has two sources, its model and the player's level, which arrive at different times.
// Each of them ends in Dim, so the colour is right whichever came last.
class CommandCenterProgressInfoItemViewModel : public ViewModel<Ref<CommandCenterProgressInfoItemModel>>,
                                               public IScrollItemData {
public:
    Property<std::string> Title, Icon, Description, BackId;
    Property<int32_t> Code, CurrentCcLevel;
    // Distances from the edges, fixed for each kind of background. A long one starts at the top
    // edge with its icon 15 from the sides; a normal one starts 50 lower with its icon 37 from
    // them.
    Property<Padding> BackOffsets, IconOffsets;
    Property<Color> BackImageColor; // Levels that the player has not reached are dimmed.
    // Carries the same string as Icon in a parameter object; UpdateStaticData passes no value for
    // its bool.
    Property<Ref<MvvmParam<std::string, bool>>> Texture2dUrl;

    void UpdateStaticData() override;
    std::string Name() const override { return Title.Value(); }
    void SetCurrentCcLevel(int32_t level);
    BOOST_DESCRIBE_CLASS(CommandCenterProgressInfoItemViewModel, (),
                         (Title, Icon, Description, BackId, Code, CurrentCcLevel, BackOffsets, IconOffsets,
                          BackImageColor, Texture2dUrl),
                         (), ())

private:
    // Has to run after any change of the model or of CurrentCcLevel, since nothing else renews
    // BackImageColor.
    void Dim();
};

class CommandCenterProgressInfoViewModel : public ViewModel<CommandCenterProgressInfoModel> {
public:
    Property<std::string> Title, CommandCenterLevelTitle;
    ScrollItemDataViewList<CommandCenterLevelProgressInfoViewModel> CcItems;
    ScrollItemDataViewList<CommandCenterProgressInfoItemViewModel> Items;
    // The view model of the chosen tab itself, one of those in CcItems. It keeps its value when a
    // level outside the strip is asked for.
    Property<Ref<IViewModel>> SelectedCommandCenter;
    // Holds a callback to SelectCommandCenterItem on this object, set at the end of
    // UpdateStaticData, so the view can report a level without knowing the method.
    Property<Callback<void(int32_t)>> CcLevelChangedProperty;
    // Follows the level that was scrolled to and not the chosen tab, as SelectCommandCenterItem
    // leaves it alone.
    Property<int32_t> CurrentCommandCenterLevel;
    // These pass on what OnClose and OnScrollRefresh receive. The two methods are described below
    // and can be found by name, while the actions are left out and are for code to subscribe to.
    UIAction<> OnCloseEvent, OnScrollRefreshedEvent;

    void UpdateStaticData() override;
    void UpdateCcItems();
    void UpdateItems();
    void OnClose() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    // The scroll value is dropped; listeners get only this view model as the sender.
    void OnScrollRefresh(const Value&) { OnScrollRefreshedEvent.ActionReference()(UIEventArgs(this)); }
    void SelectCommandCenterItem(int32_t level);
    void SetCurrentCommandCenterLevel(int32_t level);
    // Moves the list without changing the dimming, which is done by SetCurrentCommandCenterLevel
    // before it calls this.
    void ScrollToCurrentCommandCenter(int32_t level, bool smooth);
    BOOST_DESCRIBE_CLASS(CommandCenterProgressInfoViewModel, (),
                         (Title, CommandCenterLevelTitle, CcItems, Items, SelectedCommandCenter, CcLevelChangedProperty,
                          CurrentCommandCenterLevel, OnClose, OnScrollRefresh),
                         (), ())
};

// Adds nothing to the template but a name of its own, under which the source file registers it.
// The same holds for the two holders below.
class UICommandCenterLevelProgressInfoViewModelHolder
    : public ViewModelHolder<CommandCenterLevelProgressInfoViewModel> {
    BOOST_DESCRIBE_CLASS(UICommandCenterLevelProgressInfoViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UICommandCenterProgressInfoItemViewModelHolder : public ViewModelHolder<CommandCenterProgressInfoItemViewModel> {
    BOOST_DESCRIBE_CLASS(UICommandCenterProgressInfoItemViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UICommandCenterProgressInfoHolder : public ViewModelHolder<CommandCenterProgressInfoViewModel> {
    BOOST_DESCRIBE_CLASS(UICommandCenterProgressInfoHolder, (ViewModelHolderBase), (), (), ())
};

class UICommandCenterLevelProgressWidget : public UIViewModelScrollItem<CommandCenterLevelProgressInfoViewModel> {
    BOOST_DESCRIBE_CLASS(UICommandCenterLevelProgressWidget, (UIScrollItem), (), (), ())
};

class UICommandCenterProgressInfoItemWidget : public UIViewModelScrollItem<CommandCenterProgressInfoItemViewModel> {
public:
    // The cast also gives null when the row has no data at all. The pointer does not own the
    // entry, so it should not be kept beyond the row's current content.
    const CommandCenterProgressInfoItemViewModel* Data() const { // none: the row shows something else
        return dynamic_cast<const CommandCenterProgressInfoItemViewModel*>(ScrollItemData.get());
    }
    BOOST_DESCRIBE_CLASS(UICommandCenterProgressInfoItemWidget, (UIScrollItem), (), (), ())
};

class UIFormCommandCenterProgressInfo : public UIForm {
public:
    // Raised on each opening, after UIForm's own handling.
    UIAction<> FormOpenedEvent;
    void FormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormCommandCenterProgressInfo, (UIForm), (), (), ())
};

} // namespace orvanta

/*
 * Declares the data, view-models and row types for lists of players and of squads. Each view-model
 * holds its record as Model, and UpdateStaticData copies that into properties which a view can
 * bind to by their described names. Control comes back through GetTransform, which hands the model
 * the transform of its row, and through OnClicked, which raises an event shared by all rows of
 * that kind. The classes at the end only fix the templates to one view-model each.
 */
#pragma once
// The rows of the two great leaderboards, as the realtime server gives them.

#include "net/messages/TopMessages.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class Transform;

// User and Squad are independent: a player without a squad has a User alone. Check IsSeparator
// before reading User.
struct TopUserInfo {
    std::optional<Halvex::TopUser> User; // none: the row parts the best from those around the player
    std::optional<Halvex::TopUserSquad> Squad;
    Ref<orvanta::UserParams> UserParams;
    bool IsItMe = false;
    bool IsSeparator() const { return !User; }
};

// Unlike a player's row, this one always carries a record, so squads have no separator rows.
struct TopSquadInfo {
    Halvex::TopSquad Squad;
    bool IsItOurs = false;
};

using BadgeAndScale = Ref<Mvvm2Param<Ref<Badge>, int32_t>>;

class TopUserViewModelBase : public ViewModel<TopUserInfo>, public IScrollItemData {
public:
    // One event serves all player rows; the argument tells which was clicked.
    inline static Event<TopUserViewModelBase&> OnClickedEvent;

    // IsSeparator and IsPlayer are always set as opposites, so each half of the row can bind to
    // its own flag.
    Property<bool> IsSeparator, IsPlayer, IsInSquad, Selected, MenuButtonIsActive;
    Property<std::string> PlayerName, PlayerFame, PlayerLevel, PlayerTopPlace, PlayerTopPlaceChange;
    Property<std::string> PlayerTopPlaceChangeStatus; // a PositionChangeStatus by its name
    // The texts of a change carry no sign, so the direction has to be taken from the flag or the
    // status.
    Property<bool> PlayerEliteFameReached, IsNegativePlayerTopPlaceChange;
    Property<BadgeAndScale> SquadBadge;
    Property<std::string> SquadName, SquadLevel;
    // The property holds a callback, not a transform: whoever shows the row calls it, and
    // KeepTransform stores the result.
    Property<Callback<void(Transform*)>> GetTransform;
    Handle<Transform> ObjectTransform; // the row's place, while it has one

    std::string Name() const override { return GetDisplayName(); }
    std::string GetDisplayName() const;
    void UpdateStaticData() override;
    // The player's own row cannot lose its highlight: Select(false) leaves it true when IsItMe is
    // set.
    void Select(bool value) { Selected.SetValue(value || Model.IsItMe); }
    void OnClicked() { OnClickedEvent(*this); }
    void KeepTransform(Transform* transform) { ObjectTransform = transform; }

private:
    void RefreshUserInfo();
    void RefreshSquadInfo();
    // Boost.Describe exposes just the members listed, under these names. A new property has to be
    // added here to be found by name, and renaming one changes the name that bindings must use.
    BOOST_DESCRIBE_CLASS(TopUserViewModelBase, (),
                         (IsSeparator, IsPlayer, IsInSquad, Selected, MenuButtonIsActive, PlayerName, PlayerFame,
                          PlayerLevel, PlayerTopPlace, PlayerTopPlaceChange, PlayerTopPlaceChangeStatus,
                          PlayerEliteFameReached, IsNegativePlayerTopPlaceChange, SquadBadge, SquadName, SquadLevel,
                          GetTransform, OnClicked),
                         (), ())
};

class TopSquadViewModelBase : public ViewModel<TopSquadInfo>, public IScrollItemData {
public:
    inline static Event<TopSquadViewModelBase&> OnClickedEvent;

    Property<std::string> SquadName, SquadLevel, SquadFame, SquadTopPlace, SquadTopPlaceChange;
    // PlayerTopPlaceChangeStatus describes the squad's place here; it shares its name with the
    // property of the player's row.
    Property<std::string> PlayerTopPlaceChangeStatus, SquadMembersCount, SquadMembersLabel;
    Property<bool> IsNegativePlayerTopPlaceChange, Selected, MenuButtonIsActive;
    Property<BadgeAndScale> SquadBadge;
    Property<Callback<void(Transform*)>> GetTransform;
    Handle<Transform> ObjectTransform;

    // Squad rows give no name to the scroll list, while player rows give their display name.
    std::string Name() const override { return {}; }
    void UpdateStaticData() override;
    // As with the player's own row, the own squad stays highlighted whatever is passed.
    void Select(bool value) { Selected.SetValue(value || Model.IsItOurs); }
    void OnClicked() { OnClickedEvent(*this); }
    void KeepTransform(Transform* transform) { ObjectTransform = transform; }

private:
    BOOST_DESCRIBE_CLASS(TopSquadViewModelBase, (),
                         (SquadName, SquadLevel, SquadFame, SquadTopPlace, SquadTopPlaceChange,
                          PlayerTopPlaceChangeStatus, SquadMembersCount, SquadMembersLabel,
                          IsNegativePlayerTopPlaceChange, Selected, MenuButtonIsActive, SquadBadge, GetTransform,
                          OnClicked),
                         (), ())
};

// The holders and rows add no behaviour of their own; they give each template instance a plain,
// described class name.
class TopUserViewViewModelHolder : public ViewModelHolder<TopUserViewModelBase> {
    BOOST_DESCRIBE_CLASS(TopUserViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class TopSquadViewViewModelHolder : public ViewModelHolder<TopSquadViewModelBase> {
    BOOST_DESCRIBE_CLASS(TopSquadViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};
class UITopUserRow : public UIViewModelScrollItem<TopUserViewModelBase> {
    BOOST_DESCRIBE_CLASS(UITopUserRow, (UIScrollItem), (), (), ())
};
class UITopSquadRow : public UIViewModelScrollItem<TopSquadViewModelBase> {
    BOOST_DESCRIBE_CLASS(UITopSquadRow, (UIScrollItem), (), (), ())
};

// What the rows of all leaderboards write in the same way.
std::string PlaceText(int32_t place); // below 0: none

} // namespace orvanta

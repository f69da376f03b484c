/*
 * Declares the view model of one reward in the battle result. Its plain fields are set by whoever
 * builds the item, UpdateStaticData carries them into the properties, and the view reads only
 * those. Clicks leave through one static event shared by all items.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "model/world/PassRewardData.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/IViewModel.h"
#include "ui/mvvm/views/TextViews.h"

namespace orvanta {

enum class MainRewards : int32_t { none, minerals, uranium, gold_ore, fame };
// A new enumerator must be added to this list as well, or reflection will not know it.
BOOST_DESCRIBE_ENUM(MainRewards, none, minerals, uranium, gold_ore, fame)

// One thing that a battle has brought, as its result shows it.
class BattleResultRewardItem : public PassRewardDataItem, public IViewModel, public IScrollItemData {
public:
    static constexpr bool IsData = false;
    std::string Name() const override { return {}; }
    BattleResultRewardItem();

    static inline Event<const UIEventArgs&> OnClickedEvent; // of any item; the parameter is its PopupMarker
    MainRewards MainRewardType = MainRewards::none;
    std::string IconId, RewardName; // "": those of its type
    // The extra amount from a buff, shown as its own figure when above 0.
    int32_t LootBuff = 0;
    bool ShowResourceMultiplier = false;
    bool ShowName = false; // in place of its count
    // Format for counts above 0; others are shown without it.
    std::string PositiveCountValueMask;
    // Optional; gets the id of the icon finally chosen, also when that came from the type.
    Callback<Padding(const std::string& iconId)> GetIconsOffsets;
    Handle<Transform> PopupMarker;

    bool HasBuff() const { return _hasBuff || LootBuff > 0; }
    void SetHasBuff(bool value) { _hasBuff = value; }
    void UpdateStaticData() override;
    void SetRootActive(bool active) { RootActivity.SetValue(active); }
    void SetStartHighlightEnabled(bool enable) { StartHighlightEnabled.SetValue(enable); }
    void OnItemClicked(const Value& obj);

    Property<bool> RootActivity, StartHighlightEnabled, BuffIsVisibleProperty, NameIsVisibleProperty,
        ShowResourceMultiplierProperty, OnlyNameProperty;
    Property<std::optional<bool>> ShowCountBuffedProperty, CountIsPositiveProperty;
    Property<std::string> ResourceMultiplierProperty, NameProperty, IconIdProperty;
    Property<Ref<CounterTextData>> CountProperty, BuffProperty;
    Property<std::optional<Padding>> IconOffsets;
    Property<Callback<void(Transform*)>> PopupMarkerProperty;

    // Lists the members that can be found by name at run time. A new property or handler must be
    // added here too.
    BOOST_DESCRIBE_CLASS(BattleResultRewardItem, (),
                         (RootActivity, StartHighlightEnabled, BuffIsVisibleProperty, NameIsVisibleProperty,
                          ShowResourceMultiplierProperty, OnlyNameProperty, ShowCountBuffedProperty,
                          CountIsPositiveProperty, ResourceMultiplierProperty, NameProperty, IconIdProperty,
                          CountProperty, BuffProperty, IconOffsets, PopupMarkerProperty, OnItemClicked),
                         (), ())

private:
    void RefreshItemCount();
    void RefreshItemName();
    void RefreshItemIcon();
    void TryGetPopupMarker();

    // Marks a buff that has no amount of its own, such as that of a crystal.
    bool _hasBuff = false;
};

} // namespace orvanta

#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/skins/CardItem.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class Transform;

// One card of the player: in the inventory, in a list of modules, in a building's slot. Its screen listens to the
// events of the class.
class CardItemViewModelBase : public ViewModel<std::optional<CardItem>>, public IScrollItemData {
public:
    using ClickEvent = Event<CardItemViewModelBase&, const Value&>; // what was clicked: its place, if it is known
    static inline ClickEvent OnClickedEvent, OnInfoClickedEvent, OnUpgradeClickedEvent;

    CardItemViewModelBase();
    ~CardItemViewModelBase() override;

    Property<std::string> RarityLogicalGroupId, IconId, BorderIconId;
    Property<bool> OwnerExists;
    Property<std::string> OwnerIconId;
    Property<bool> OwnerIconIsActive;
    Property<std::string> LevelBackIconId, Level, CardName, Description;
    Property<bool> InfoButtonIsVisible, UpgradeButtonIsVisible, Locked;
    Property<std::string> LockedReason;
    Property<bool> GrayScaled, Interactable, LevelIsMaxed;
    Property<Callback<void(Transform*)>> GetTransform, GetInfoTransform, GetUpgradeTransform; // the views report theirs

    Handle<Transform> ItemTransform, ItemInfoTransform, ItemUpgradeTransform;

    void UpdateStaticData() override;
    virtual void SetInteractable() { Interactable.SetValue(true); }
    std::string Name() const override;
    void OnClickedHandler(const Value& sender);
    void OnInfoClickedHandler(const Value& sender);
    void OnUpgradeClickedHandler(const Value& sender);

protected:
    void ListenToTransforms();

private:
    void SetItemTransform(Transform* place) { ItemTransform = place; }
    void SetInfoTransform(Transform* place) { ItemInfoTransform = place; }
    void SetUpgradeTransform(Transform* place) { ItemUpgradeTransform = place; }
    mutable std::string _name; // of the first card that it showed
    BOOST_DESCRIBE_CLASS(CardItemViewModelBase, (),
                         (RarityLogicalGroupId, IconId, BorderIconId, OwnerExists, OwnerIconId, OwnerIconIsActive,
                          LevelBackIconId, Level, CardName, Description, InfoButtonIsVisible, UpgradeButtonIsVisible,
                          Locked, LockedReason, GrayScaled, Interactable, LevelIsMaxed, GetTransform, GetInfoTransform,
                          GetUpgradeTransform, OnClickedHandler, OnInfoClickedHandler, OnUpgradeClickedHandler),
                         (), ())
};

struct ModuleSelectData;

// A building's slot for a module; without a card it is empty.
class SetModuleViewModelBase : public CardItemViewModelBase {
public:
    using SlotEvent = Event<SetModuleViewModelBase&, const Value&>;
    static inline SlotEvent ReplaceModuleEvent, ResetModuleEvent, SelectionBackClickedEvent;

    SetModuleViewModelBase();
    ~SetModuleViewModelBase() override;

    Property<bool> Empty;
    Property<std::string> InformationButtonText, ReplaceButtonText, ResetButtonText;
    Property<Ref<ModuleSelectData>> SelectAnimation;
    Property<Handle<IViewModel>> ModuleWidgetViewModel; // itself, for a holder inside the slot's widget
    bool SelectAnimationIsRunning = false;

    void UpdateStaticData() override;
    void SetInteractable() override; // neither while it is selected nor on the way
    bool IsEmpty() const { return Empty.Value(); }
    void Select(bool select, bool instantly, Callback<void()> completedCallback);
    void ReplaceModuleHandler(const Value& sender) { ReplaceModuleEvent(*this, sender); }
    void ResetModuleHandler(const Value& sender) { ResetModuleEvent(*this, sender); }
    void SelectionBackClicked(const Value& sender) { SelectionBackClickedEvent(*this, sender); }

private:
    BOOST_DESCRIBE_CLASS(SetModuleViewModelBase, (CardItemViewModelBase),
                         (Empty, InformationButtonText, ReplaceButtonText, ResetButtonText, SelectAnimation,
                          ModuleWidgetViewModel, ReplaceModuleHandler, ResetModuleHandler, SelectionBackClicked),
                         (), ())
};

} // namespace orvanta

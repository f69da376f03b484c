/*
 * Splits a deploy bar into a shared half and the hooks that each bar fills in. Tools call the
 * public part with items, a mode, counts and replay speed; the pure virtual hooks leave it to the
 * bar to build records, fill cards and mark the picked one. Items and the DeployUnitsInfo records
 * drawn by cards are separate lists, so changing one does not by itself change the other. Card
 * templates enter through the click handlers, and results leave as UIAction events. The selection
 * is also held twice, once as an item and once as a record.
 */
#pragma once

#include "engine/base/Ref.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "features/deploy/DeployItemData.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/forms/UIForm.h"
#include "ui/replay/ReplaySpeedGate.h"
#include "ui/skins/UIHeroSkinItemWidget.h"

namespace orvanta {

class AppGlobalState;
class CanvasGroup;
class Component;
class ConfigQueryHelpers;
class Hero;
class LibModel;
class RectTransform;
class SyncQueue;
class UIDeployUnitWidget;
class UIPopupWidget;
class UIScrollList;
class UISmoothTextCounter;
class UserInfo;
class ZO_Btn;
class ZergDeployHelper;
class ZoText;

// The strip from which the player picks what his next tap deploys. Tools hand it their items; it builds a record for
// each, has cards show them, and reports what is picked. The two bars differ in how they arrange the cards.
class UIFormDeployBase : public UIForm {
public:
    // None is the starting mode. The plain bar enables a logical group for UnitsAndPerks and for
    // Perks only; Units leaves its groups off just as None does.
    enum class Mode : int32_t { None = 0, UnitsAndPerks = 1, Perks = 2, Units = 3 };
    // A hint about what has changed. A bar may ignore it, as the plain one does by refreshing
    // units and perks on each call.
    enum class ScrollUpdateMode : int32_t { Both = 0, Perks = 1, Units = 2 };
    // Just the class and count of a perk, cheap to copy, so cards can be sorted without touching
    // the order of the item list.
    struct PerkInfo {
        int32_t Id = 0, Count = 0;
    };
    // Holds the state on both sides of the click, so a listener can tell a card that has just
    // become Selected from one that was Selected already.
    struct CardClick {
        UIDeployUnitWidget* Widget = nullptr;
        DeployWidgetState StateBefore{}, StateAfter{};
    };

    ~UIFormDeployBase() override;
    // The services come as references, but the form's fields for them are raw pointers that start
    // as null. Call this before anything that needs them, and let the services outlive the form.
    void Construct(LibModel& libModel, SyncQueue& syncQueue, AppGlobalState& appGlobalState, UserInfo& userInfo,
                   ConfigQueryHelpers& queries);
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    // Whether perks can be used is worked out again in each late frame. An override must call this
    // one, as UIFormDeployUnits does at its end, or the perks stop following the replay speed.
    void OnLateFrame() override { ControlPerksInteractableBySpeedInternal(); }

    UIAction<CardClick> DeployUnitWidgetClickedEvent;
    UIAction<UIDeployUnitWidget*> SelectedItemChangedEvent, ShowChooseSkinDiaogEvent;
    UIAction<UIHeroSkinItemWidget*> ShowChooseShipSkinDialogEvent, ShipSkinItemWidgetClickedEvent;
    UIAction<> ReturnHomeClickedEvent;

    Handle<CanvasGroup> RootGroup;
    Handle<UIScrollList> UnitsScroll;
    Handle<UISmoothTextCounter> OnlineUnitsCounter, EnergyCounter, LarvaCounter;
    Handle<ZoText> TutorialHelpText;
    Handle<ZO_Btn> ReturnHomeButton, ChangeShipSkinButton;
    Handle<UIHeroSkinItemWidget> ShipSkinItemWidget;
    Handle<RectTransform> ShipPopupTarget;
    Handle<UIPopupWidget> ChooseHeroSkinPopup;
    Padding WithFramesPadding, NoFramesPadding;

    // ---- Items and their records (UIFormDeployBase.Records.cpp)
    orvanta::ZergDeployHelper* ZergDeployHelper = nullptr; // The battle view owns it.
    bool DontShowCountAndEnergy = false;
    // The record of the picked card, beside the item in SelectedData. A card that holds several
    // zergs has a record but no item of its own, so code must not take one for granted because the
    // other is set.
    Ref<DeployUnitsInfo> SelectedDeployUnitsInfo;

    const DeployItems& Units() const { return _units; }
    void SetUnits(const DeployItems& units);
    const DeployItems& Perks() const { return _perkItems; }
    // Stores the items and nothing else: the cards keep showing the former perks until
    // InitializePerksItems or a perk refresh runs. The list is moved in, so passing a temporary
    // costs no copy.
    void SetPerks(DeployItems perks) { _perkItems = std::move(perks); }
    bool HasNormalUnitItems() const;
    bool HasZergUnitItems() const;
    bool HasUnitItems() const { return !_units.empty(); }
    bool HasPerkItems() const { return !_perkItems.empty(); }
    const Ref<DeployItemData>& SelectedData() const { return _selectedData; }
    void SetSelectedData(Ref<DeployItemData> item);
    const DeployUnitsInfo::List& UnitsInfo() const { return _unitsInfo; }
    const DeployUnitsInfo::List& PerksInfo() const { return _perksInfo; }
    void SetChooseHeroSkinIsAvailable(bool value);
    // Perks of the plain bar pass -1 as cellId. Zergs pass the cell of their item, which is also
    // needed to find that item again when a card is picked.
    Ref<DeployUnitsInfo> GetRefreshedDeployUnitsInfoData(int32_t classId, int32_t unitsCount, int32_t cellId);
    static void RefreshHeroByActualData(DeployUnitsInfo& item, bool heroSkinClassIdChanged);
    static bool HeroHasAvailableSkins(int32_t heroClassId);
    void SortUnitsHeroesFirst();
    void ControlPerkCooldownValues(DeployUnitsInfo& record) const;
    int32_t GetUnitWidgetIndex(int32_t classId) const; // 0 for a class that is not on the bar

    // ---- What the tools tell the bar
    Mode FormMode() const { return _formMode; }
    void SetFormMode(Mode mode);
    virtual void ResetForm();
    virtual void UpdateWidgets(ScrollUpdateMode mode) = 0;
    void RefreshScrollItemsDataList();
    void RefreshUnitsScroll();
    // This hook and the next few have empty bodies instead of being pure, so tools can report the
    // same news to either bar and one without such a display drops it.
    virtual void ControlUnitPerksItemsVisibilityByItemsCount() {}
    virtual void InitializePerksItems() {}
    virtual void UpdateOnlineUnitsLimit(int32_t deployedUnits) {}
    virtual void UpdateDeployedUnitsHousingSpaceInfo(int32_t left, int32_t total) {}
    virtual void UpdateLarva(int32_t larva);
    virtual void HideUnitsPerks();
    virtual UIScrollList* GetScroll() const;
    void DisableOnlineUnitsCounter();
    void ShowHideReturnHomeButton(bool show);
    void ShowTutorialHelpText();
    void HideTutorialHelpText();
    void DeployUnit(bool perkToDeploy);
    virtual void LockHeroPerkIfDied(int32_t heroClassId);
    void RefreshItemByClassId(int32_t classId, bool heroSkinClassIdChanged);
    void ResetAllHeroWidgetsProgresses();
    void UpdatePerksCooldown(bool active);
    // Drops the flag only; cooldown values already written to the records stay as they are.
    void ResetCooldownFlag() { _cooldownIsActive = false; }
    void ControlPerksInteractableByReplaySpeed(int32_t speed);
    UIDeployUnitWidget* GetSquadUnitsWidgetIfVisible() const;
    void HideChooseHeroSkinPopupInstantly();

    std::vector<Ref<SkinItem>> ShipSkins;
    void RefreshShipSkinSelectWidget(bool isEnabled);

    // ---- Templates call these. A sender is any part of a card.
    void ItemClicked(Component* sender);
    // The change button means another hero skin unless a bar overrides this. The plain bar does,
    // because its cards may also be zergs.
    virtual void DeployUnitWidgetChangeButtonClicked(Component* sender) { ChangeHeroSkinItemClicked(sender); }
    void ChangeHeroSkinItemClicked(Component* sender);
    void ChangeShipSkinButtonClicked();
    void ReturnHomeClickedEventHandler() { InvokeUIAction(ReturnHomeClickedEvent); }

protected:
    virtual bool IsSwitchable() const { return false; }
    // Lets every zerg pass by default. The plain bar narrows this to zergs with a count left and
    // enough larva for their cell.
    virtual bool AllowedZergByCustomFilter(const DeployItemData& item) const { return true; }
    virtual void OnSelectedItemDataChangedHandler(const Ref<DeployItemData>& item) {}
    virtual DeployWidgetState GetDataItemState(int32_t classId, int32_t cellId, UnitsTypes type) const;
    virtual void ControlFormMode(Mode mode) = 0;
    // Fills _unitsInfo from Units(). The plain bar may merge all zergs into one record here, so
    // records and items need not match one to one.
    virtual void RefreshUnitsDataList() = 0;
    virtual void RefreshPerksDataList() {}
    virtual void RefreshPerksItemWidgets() = 0;
    virtual void RefreshPerksButtonIcon() {}
    virtual void SetPerksInteractable(bool interactable) {}
    virtual void SwitchScrollMask(UIScrollList* scroll, bool active) = 0;
    // The bar moves the selection itself: it resets the state of the former record, finds the item
    // behind the card, and then stores and marks the new record.
    virtual void OnDeployUnitWidgetSelected(UIDeployUnitWidget& widget) = 0;
    // Null means that no card belongs to the key, so callers must check. In the plain bar,
    // position counts from 0.
    virtual UIDeployUnitWidget* WidgetOfKey(int32_t position) = 0;
    virtual std::string EnergyText(int32_t energy) const = 0;
    virtual void Redraw(const Ref<DeployUnitsInfo>& record);
    void AfterFormOpened() override;

    // The selected item may be null, as it is when nothing is picked or the picked card holds
    // several zergs.
    void AddUnitRecord(const DeployItemData& item, const DeployItemData* selected);
    UIDeployUnitWidget* ScrollToUnit(int32_t position);
    void TrySelectWidget(UIDeployUnitWidget& widget);
    void RefreshEnergyCounter();
    // The plain bar starts its delayed reveal only while this is false.
    bool IsVisible() const;
    static UIDeployUnitWidget* WidgetOf(UIScrollList& scroll, const DeployUnitsInfo* record);
    static void ClearWidgets(UIScrollList& scroll);

    Ref<DeployItemData> _selectedData;
    // Cards and SelectedDeployUnitsInfo share these records, so a State set through one is seen by
    // the others. Clearing a list does not end a record that is still referenced elsewhere.
    DeployUnitsInfo::List _unitsInfo, _perksInfo;
    // The debug flag starts as true, so the scroll mask depends on the content alone until the
    // tool switches it off.
    bool _cooldownIsActive = false, _scrollMaskSwitchedFormDebugTool = true;

private:
    void Listen(bool listen);
    Ref<DeployUnitsInfo> DescribeUnit(int32_t classId, int32_t code, int32_t cellId) const;
    Ref<DeployUnitsInfo> RecordOnScroll(int32_t classId) const;
    void RequestSkinChooser(UIDeployUnitWidget& widget, bool onlyIfPopupHidden, bool onlyIfSelected);
    void HeroReceiveDamageHandler(Hero& hero);
    void ControlPerksInteractableBySpeedInternal();
    void RefreshShipSkin(bool isEnabled);
    void ShipSkinItemClickedHandler(UIHeroSkinItemWidget& sender) {
        InvokeUIAction(ShipSkinItemWidgetClickedEvent, &sender);
    }
    void DebugToolScrollMaskSwitched(bool value);

    LibModel* _libModel = nullptr;
    SyncQueue* _syncQueue = nullptr;
    AppGlobalState* _appGlobalState = nullptr;
    UserInfo* _userInfo = nullptr;
    ConfigQueryHelpers* _queries = nullptr;
    DeployItems _units, _perkItems;
    Mode _formMode = Mode::None;
    ReplaySpeedGate _speedGate;
    bool _chooseHeroSkinIsAvailable = false;

    // Boost.Describe takes the public names first, then the protected and private ones, both empty
    // here. A template field or handler that is added or renamed has to be changed in this list
    // too, or reflection will not find it.
    BOOST_DESCRIBE_CLASS(UIFormDeployBase, (UIForm),
                         (RootGroup, UnitsScroll, OnlineUnitsCounter, EnergyCounter, LarvaCounter, TutorialHelpText,
                          ReturnHomeButton, ChangeShipSkinButton, ShipSkinItemWidget, ShipPopupTarget,
                          ChooseHeroSkinPopup, WithFramesPadding, NoFramesPadding, ItemClicked,
                          DeployUnitWidgetChangeButtonClicked, ChangeHeroSkinItemClicked, ChangeShipSkinButtonClicked,
                          ReturnHomeClickedEventHandler),
                         (), ())
};

} // namespace orvanta

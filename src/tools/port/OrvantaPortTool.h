/*
 * Declares one tool that answers the clicks of four areas, whose handlers stand in groups below
 * and partly live in source files of their own. The button setup, the claim flag and the picked
 * inventory item belong to one instance, while the sheet to open is shared by all of them. Longer
 * steps such as claiming a reward or opening a popup are tasks; they take handles and copies,
 * because a widget or a caller's text may be gone when they go on. The close button and the end of
 * a season leave by the same way, Destroy.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "features/inventory/InventoryHelper.h"
#include "tools/chain/ToolBase.h"
#include "ui/port/PortSheets.h"

namespace orvanta {

class Changes;
class EmbassyItemWidgetViewModel;
class OrvantaPassData;
class PassItemData;
class RectTransform;
class UICaravanInventoryItemWidget;
class UIEmbassyItemWidget;
class UIFormInventoryItemInfo;
class UIFormOrvantaPort;
class UIInventoryItemWidget;
class UIPassBaseItem;
class UIPassDeckWidget;
class UIPassScrollItem;
class UpgradeFinishedSignal;
enum class DiplomacyRanks : int32_t;
enum class PassItemType : int32_t;
struct EmbassyItemClaimAnimationData;

// Runs the port: what the caravan sells, the player's inventory, the season pass and the embassy. While an item
// looks for its target, the window is closed and the map's touches come here.
class OrvantaPortTool : public ToolBase {
public:
    using Sheet = PortSheet;
    using Buttons = PortButtons;
    // A caller names only what differs from the defaults: Data{} asks for the caravan sheet with
    // the inventory buttons and leaves the level at -1.
    struct Data {
        Sheet SheetToOpen = Sheet::Caravan;
        Buttons ButtonsSetup = Buttons::Inventory;
        int32_t PassRewardIdToPoint = -1; // level at which the pass begins
    };
    static Ref<OrvantaPortTool> Create(MapView* view, Data data);
    OrvantaPortTool(MapView* view, Data data);
    ~OrvantaPortTool() override;

    void Destroy(bool stopAllJobs) override;
    Buttons Setup() const { return _setup; }
    Sheet CurrentSheetType() const;
    // An empty argument differs from every value of Buttons, so a call that names no setup can be
    // told from one that does. SetupCurrentSheet works the same way with its sheet.
    void SetupButtons(std::optional<Buttons> setup = {});
    void SetupCurrentSheet(std::optional<Sheet> sheet = {});
    void RefreshFormOrvantaPort();

    // What tutorials and quests point at; any may be none.
    Component* GetOrvantaPassProgressStarIcon() const;
    Component* GetOrvantaPassActivateButton() const;
    Component* GetEmbassyTabButton() const;
    UIPassScrollItem* GetPassScrollItem() const;
    Component* GetEmbassyItem() const;
    void ScrollToDarkMatter(Callback<void(RectTransform*)> completed); // no callback: an arrow points there

    // The inventory (OrvantaPortTool.Inventory.cpp)
    void TryAddInventorySelectTool(MapObject* selectedObject);

protected:
    void AddAllForms() override;

private:
    // UserProfileTool.cpp looks up its port with the same class number, 32100, written out there.
    // If it changes here, it must change there too.
    static constexpr int32_t PortClass = 32100, FramesBeforeFirstFill = 5;

    void Listen(bool listen) override;
    void CloseClickedHandler() { Destroy(false); }
    void SeasonCompletedEventHandler() { Destroy(false); }
    template <class Form> void CloseAtOnce();
    void AddPortForm();
    void SetupFormOrvantaPort(UIFormOrvantaPort& form);
    void OnFormOpenedEventHandler();
    Task<> FillFirst();
    void OnCurrentSheetChangedEventHandler();
    void ShowOrvantaPortEventHandler();

    // The caravan
    void OnCaravanInventoryItemWidgetClickedEventHandler(UICaravanInventoryItemWidget* widget);
    // The widget comes as a Handle because it can be tested before use and turns empty once the
    // widget is gone.
    void BuyCaravanItem(int32_t code, Handle<UICaravanInventoryItemWidget> widget);

    // The pass (OrvantaPortTool.Pass.cpp)
    void OnPassItemClickedEventHandler(UIPassBaseItem& item);
    bool HasClaimError(UIPassBaseItem& item);
    Task<> ClaimReward(Handle<UIPassBaseItem> item);
    void RefreshPassDeckAndResources();
    // The signal's content is not read: whichever upgrade has finished, the deck and the resources
    // are refreshed.
    void OnUpgradeFinished(const UpgradeFinishedSignal&) {
        RefreshPassDeckAndResources();
    } // A higher center brings more.
    void OnCurrentItemChanged();
    void OnPassItemInfoClickedEventHandler(UIPassBaseItem& cell);
    void OnGoldPassInfoClickedEventHandler(RectTransform& position, PassItemType passType);
    void ShowPassInventoryInfoPopup(RectTransform& position, std::string_view text, bool isShortText);
    // The text is a std::string here, though ShowPassInventoryInfoPopup takes a string_view: a
    // task may go on after its caller has returned, and a view could then point at text that no
    // longer exists.
    Task<> OpenInfoPopup(Handle<RectTransform> position, std::string text, bool isShortText, CancellationToken token);
    void ShowPackInfo(int32_t code);
    void OnPassDeckWidgetActivateClickedEvent() { ShowPremiumRewardLineInfoTool(); }
    void ShowPremiumRewardLineInfoTool();
    void OnPassItemsScrollBeginDragEventHandler();

    // The embassy (OrvantaPortTool.Embassy.cpp)
    void OnEmbassyItemClickedEventHandler(const EmbassyItemClaimAnimationData& animationData);
    void ConfirmPurchaseEmbassyItem(const EmbassyItemClaimAnimationData& animationData);
    // Takes its own copy of the animation data, since the reference that
    // ConfirmPurchaseEmbassyItem gets need not last until the task ends. The earlier rank is
    // handed in because it has to be read before the action runs.
    Task<> AfterExecuteAction(EmbassyItemClaimAnimationData animationData, DiplomacyRanks previousDiplomacyRank);
    Task<> ShowClaimRewardAnimation(EmbassyItemClaimAnimationData animationData);
    void RefreshEmbassyAndResources();
    void OnRefreshEmbassyItemsClickedHandler() { RefreshEmbassyItems(/*forSpice=*/true); }
    // Shares RefreshEmbassyItems with the player's own refresh; only the flag differs, false here
    // because time has run out and nothing is paid.
    void OnEmbassyTimeBecameInThePastEventHandler() { RefreshEmbassyItems(/*forSpice=*/false); }
    void RefreshEmbassyItems(bool forSpice);
    void OnEmbassyItemInfoClickedEventHandler(const Ref<EmbassyItemWidgetViewModel>& viewModel);
    void OnEmbassyItemInfoClickHandler(UIEmbassyItemWidget& sender);
    void OnEmbassyItemWidgetCardInfoClickedEventHandler(UIEmbassyItemWidget* widget);
    void ShowUniversalBoxInfo(std::string boxId);

    // The inventory
    void OnInventoryItemClickedEventHandler(UIInventoryItemWidget* widget);
    void SetupFormInventoryItemInfo(UIFormInventoryItemInfo& form);
    void OnInventoryItemInfoCloseEventHandler();
    void OnInventoryItemUseEventHandler();
    void PickObject();
    void OpenLaboratoryResearch();
    void OnSellClickedEventHandler();
    void UpdateDeck();
    void ShowHideCancelButton(bool show);
    void OnCancelClickedEventHandler();
    void OnInventoryItemNeedValidateLockedEventHandler(
        const InventoryHelper::InventoryItem& item,
        const Callback<void(bool, const InventoryHelper::UnavailabilityReason&)>& callback);

    // Static, so the value outlives the tool: what one instance leaves here is what the next one
    // finds.
    inline static Sheet _sheetToOpen = Sheet::Caravan;
    Buttons _setup;
    int32_t _passRewardIdToPoint;
    bool _formIsOpened = false, _claims = false;
    InventoryHelper::InventoryItem _selectedDataItem;
    Ref<MapObject> _selectedObject;
    // The slot holds the token of the current popup task, so that a waiting popup can be
    // cancelled, as LoginInputTool does with its own slots.
    RunSlot _showInfoPopupCts;
};

} // namespace orvanta

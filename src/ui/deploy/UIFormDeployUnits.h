/*
 * Fills in the hooks of UIFormDeployBase and holds the state that ties layout to visibility. Units
 * live in the inherited scroll, while perk cards come from a pool of this class and sit in a grid
 * whose layout is switched on only to arrange them. A refill of either leads through one
 * cancellable reveal, so the bar is shown after its sizes are known.
 */
#pragma once

#include "engine/base/Ref.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/deploy/UIFormDeployBase.h"

namespace orvanta {

class Component;
class DeployItemData;
class GridLayoutGroup;
class LayoutElement;
class RectMask;
class SceneObject;
class ScrollRect;
class UIDeployUnitWidget;
class UIScrollList;

// The plain deploy bar: units scroll beside a grid of perks. Replays use it for the perks alone.
class UIFormDeployUnits : public UIFormDeployBase {
public:
    static constexpr float DEPLOY_SHOW_DELAY = 0.1f; // real seconds
    using PerkRows = std::vector<std::vector<PerkInfo>>;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    UIAction<UIDeployUnitWidget*> ShowChooseZergDialogEvent;

    // On while a new set of cards is arranged, off from the reveal onwards. Cards changed after
    // that are not arranged again until InitializePerksItems switches it on.
    Handle<GridLayoutGroup> AllPerksGridLayout;
    // The first pins the full size of the grid, the second the part of it that can be seen; the
    // perks scroll when the second is narrower.
    Handle<LayoutElement> AllPerksGridLayoutElement, PerksView;
    float PerksShare = 0.5f; // of the bar, at most
    Handle<LayoutGroup> PerksOuterLayout, ScrollAndPerksGroup;
    Handle<UIDeployUnitWidget> PerkWidgetPrefab;
    Handle<ScrollRect> PerksScroll;
    Handle<SceneObject> ScrollFrames, PerksFrames, HelpReadyHint, HelpLaterHint;
    Handle<RectMask> ScrollMask;
    std::string UnitsAndPerksGroupId, PerksGroupId;
    Padding UnitsAndPerksPaddings, PerksPaddings;
    // An upper limit: with 4 perks the grid is cut to 4 columns.
    int32_t DefaultPerksGridLayoutConstraintCount = 6;

    void ResetForm() override;
    void UpdateWidgets(ScrollUpdateMode mode) override;
    // This bar has no use for the number, so any report of it just turns the counter off.
    void UpdateOnlineUnitsLimit(int32_t) override { DisableOnlineUnitsCounter(); }
    void UpdateLarva(int32_t larva) override;
    void SetLarvaActive(bool active);
    void HideUnitsPerks() override;
    // For a bar that shows perks alone: no unit scroll reports back then, so this starts the
    // reveal, without the extra DEPLOY_SHOW_DELAY.
    void ShowHideOneFrameSkip();
    void DeployUnitWidgetChangeButtonClicked(Component* sender) override;
    void ChangeZergItemClicked(Component* sender);

    // ---- The grid (UIFormDeployUnits.Perks.cpp)
    void InitializePerksItems() override;
    PerkRows GetSortedPerkItemsByRowsForGridLayout() const;
    UIDeployUnitWidget* GetPerkWidget(int32_t classId) const;
    void ShowOtherPerks(); // the last ones, or the first ones again

protected:
    void AfterFormOpened() override;
    bool AllowedZergByCustomFilter(const DeployItemData& item) const override;
    void ControlFormMode(Mode mode) override;
    void RefreshUnitsDataList() override;
    void RefreshPerksItemWidgets() override;
    void SetPerksInteractable(bool interactable) override;
    void SwitchScrollMask(UIScrollList* scroll, bool active) override;
    void OnDeployUnitWidgetSelected(UIDeployUnitWidget& widget) override;
    UIDeployUnitWidget* WidgetOfKey(int32_t position) override;
    std::string EnergyText(int32_t energy) const override;

private:
    void AddZergsHolder();
    void OnScrollPopulated(UIScrollList& scroll);
    void ShowHideDeployScrollWithDelay(bool skipOnlyOneFrame);
    Task<> ShowDeployScroll(bool skipOnlyOneFrame, CancellationToken token);
    UIDeployUnitWidget* CreateNewPerkWidget();
    void RefreshPerkItemDeployInfoData(UIDeployUnitWidget& item, int32_t perkId, int32_t count);
    void SwitchOnPerksLayouts();
    void SwitchOffPerksLayouts();
    void SwitchOffPerksWidgets();
    void FixPerksSize(Vector2 size);

    std::vector<Handle<UIDeployUnitWidget>> _perksList; // It never shrinks: the first ones are in use.
    // Made anew by each AddZergsHolder call and not cleared, so records built earlier do not see
    // their list change.
    std::shared_ptr<DeployUnitsInfo::List> _zergs;
    // Holds one reveal at a time; starting another cancels the one before.
    RunSlot _showDeployScroll;
    float _lastScrollSize = 0;
    // Starts as false, so larva reports are ignored until SetLarvaActive(true).
    bool _larvaCounterIsActive = false;

    // Only this class's own public names belong here; those of the base come through the base
    // list. Template fields and handlers must be listed to be found by name.
    BOOST_DESCRIBE_CLASS(UIFormDeployUnits, (UIFormDeployBase),
                         (AllPerksGridLayout, AllPerksGridLayoutElement, PerksView, PerksShare, PerksOuterLayout,
                          ScrollAndPerksGroup, PerkWidgetPrefab, PerksScroll, ScrollFrames, PerksFrames, HelpReadyHint,
                          HelpLaterHint, ScrollMask, UnitsAndPerksGroupId, PerksGroupId, UnitsAndPerksPaddings,
                          PerksPaddings, DefaultPerksGridLayoutConstraintCount, ChangeZergItemClicked, ShowOtherPerks),
                         (), ())
};

} // namespace orvanta

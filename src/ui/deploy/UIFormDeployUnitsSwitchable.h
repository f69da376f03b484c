/*
 * Declares a deploy bar whose content follows from two independent modes: one chooses units or
 * perks, the other normal units or zergs. Because they are separate, the type of units survives a
 * visit to the perks. The base class drives the bar through the overrides, while the two setters
 * are where the modes change. The handles, offsets, icon names and click handlers are described
 * for reflection; the modes, the remembered items and the scroll sizes are private state of the
 * running form.
 */
#pragma once

#include "engine/base/Ref.h"
#include "features/deploy/DeployItemData.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "ui/deploy/UIFormDeployBase.h"

namespace orvanta {

class CanvasGroup;
class Image;
class RectMask;
class RectTransform;
class SceneObject;
class UIDeployUnitWidget;
class UIScrollList;
class ZO_Btn;

// The deploy bar that shows either units, zergs or perks. Each of the three kinds keeps its own selection.
class UIFormDeployUnitsSwitchable : public UIFormDeployBase {
public:
    // None means that no type has been chosen yet.
    enum class UnitsTypesDisplayModes : int32_t { None = 0, NormalUnits = 1, ZergUnits = 2 };
    enum class UnitsPerksDisplayModes : int32_t { None = 0, UnitsItems = 1, PerksItems = 2 };

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

    // Raised by the two mode setters, and only when the mode really changes.
    UIAction<> OnDisplayModeChangedEvent, OnUnitsButtonModeChangedEvent;

    // The units' counterpart, UnitsScroll, is inherited.
    Handle<UIScrollList> PerksScroll;
    Handle<CanvasGroup> UnitsScrollGroup, PerksScrollGroup;
    Handle<RectMask> UnitsScrollMask, PerksScrollMask;
    Handle<SceneObject> UnitsScrollFrames, PerksScrollFrames, UnitsArrow, ZergUnitsArrow;
    Handle<RectTransform> PerksOuterLayout;
    Handle<ZO_Btn> UnitsButton, PerksButton;
    Handle<Image> UnitsTypeIcon, ShipIcon, ShipIconBorder;
    // Left offsets of PerksOuterLayout: the first when units share the bar, the second when perks
    // have it alone.
    int32_t defaultUnitsPerksScrollLeftOffset = 91, onlyPerksScrollLeftOffset = 0;
    std::string unitsTypeScrollIconId, zergUnitsTypeScrollIconId;

    void SetUnitsTypesDisplayMode(UnitsTypesDisplayModes mode);
    void SetUnitsPerksDisplayMode(UnitsPerksDisplayModes mode);
    // Only fills the memory of one kind; the bar's own selection follows at the next
    // ControlSelectedItemData. A null item reads back like a kind without a choice.
    void SetSelectedDataSwitchableItem(UnitsTypes kind, Ref<DeployItemData> item) {
        _selectedDataSwitchable[kind] = std::move(item);
    }
    void ControlSelectedItemData(); // The selection of the kind that is shown becomes the bar's.
    void OnUnitsButtonClickedHandler();
    void OnPerksButtonClickedHandler();

    void ResetForm() override;
    void UpdateWidgets(ScrollUpdateMode mode) override;
    void ControlUnitPerksItemsVisibilityByItemsCount() override;
    void UpdateDeployedUnitsHousingSpaceInfo(int32_t left, int32_t total) override;
    void LockHeroPerkIfDied(int32_t heroClassId) override;
    UIScrollList* GetScroll() const override;

protected:
    bool IsSwitchable() const override { return true; }
    void OnSelectedItemDataChangedHandler(const Ref<DeployItemData>& item) override;
    DeployWidgetState GetDataItemState(int32_t classId, int32_t cellId, UnitsTypes type) const override;
    void ControlFormMode(Mode mode) override;
    void RefreshUnitsDataList() override;
    void RefreshPerksDataList() override;
    void RefreshPerksItemWidgets() override;
    void RefreshPerksButtonIcon() override;
    void SwitchScrollMask(UIScrollList* scroll, bool active) override;
    void OnDeployUnitWidgetSelected(UIDeployUnitWidget& widget) override;
    UIDeployUnitWidget* WidgetOfKey(int32_t position) override;
    std::string EnergyText(int32_t energy) const override;
    void Redraw(const Ref<DeployUnitsInfo>& record) override;

private:
    // In mode None both this and ShowsPerks() are false, so "not units" does not mean "perks".
    bool ShowsUnits() const { return _unitsPerksDisplayMode == UnitsPerksDisplayModes::UnitsItems; }
    bool ShowsPerks() const { return _unitsPerksDisplayMode == UnitsPerksDisplayModes::PerksItems; }
    // Also false while the type is None, not just for zergs.
    bool ShowsNormalUnits() const { return _unitsTypesDisplayMode == UnitsTypesDisplayModes::NormalUnits; }
    Ref<DeployItemData> Remembered(UnitsTypes kind) const;
    void ListenToScrolls(bool listen);
    void SwitchScrollGroups();
    void OnScrollPopulated(UIScrollList& scroll);
    void OnScrollMoved(UIScrollList& scroll);
    void ControlOnSelected(UIDeployUnitWidget& selected, UIDeployUnitWidget& other);

    // The selection handler files items of type None under Units.
    std::map<UnitsTypes, Ref<DeployItemData>> _selectedDataSwitchable;
    // The pointers serve only as keys and are not followed.
    std::map<const UIScrollList*, bool> _scrollWasDragged;
    UnitsTypesDisplayModes _unitsTypesDisplayMode = UnitsTypesDisplayModes::None;
    UnitsPerksDisplayModes _unitsPerksDisplayMode = UnitsPerksDisplayModes::None;
    // Starting from zero makes the first measured size count as a change.
    float _lastUnitsScrollSize = 0, _lastPerksScrollSize = 0;
    // Set by OnScrollPopulated and used up by the next OnLateFrame.
    bool _ignoreOneFrameResetScrollOnSizeChanged = false;

    // These names are matched to the members, so renaming a member means changing the list as
    // well.
    BOOST_DESCRIBE_CLASS(UIFormDeployUnitsSwitchable, (UIFormDeployBase),
                         (PerksScroll, UnitsScrollGroup, PerksScrollGroup, UnitsScrollMask, PerksScrollMask,
                          UnitsScrollFrames, PerksScrollFrames, UnitsArrow, ZergUnitsArrow, PerksOuterLayout,
                          UnitsButton, PerksButton, UnitsTypeIcon, ShipIcon, ShipIconBorder,
                          defaultUnitsPerksScrollLeftOffset, onlyPerksScrollLeftOffset, unitsTypeScrollIconId,
                          zergUnitsTypeScrollIconId, OnUnitsButtonClickedHandler, OnPerksButtonClickedHandler),
                         (), ())
};

} // namespace orvanta

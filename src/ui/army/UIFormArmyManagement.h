/*
 * Declares a form that stands between the blocks of the army screen and the code that drives it.
 * Clicks enter through the private handlers, or the click handlers of its own buttons, and leave
 * as public events. Data goes the other way, through the Setup methods, SetCurrentSheet and
 * Refresh. The current sheet is the state they share: it selects the deck, the logical group and
 * the button that is disabled.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/army/ArmyManagementData.h"
#include "features/army/ReinforcementInputData.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class Animator;
class ArmyManagementHeroData;
class ArmyOrEnergyData;
class FactoryBuilderMapObject;
class MapObject;
class SceneObject;
class SquadManagementData;
class UIDeck;
class ZO_Btn;
class ZoText;

// This is the overview of the army. Its blocks raise events of their classes, which the form passes on to its tool.
class UIFormArmyManagement : public UIForm {
public:
    using DataType = ArmyManagementData::DataType;
    enum class ButtonsSetup : int32_t { None = 0, MainBase = 1, MainBaseAndZergBase = 2 };
    enum class SheetType : int32_t { None = 0, MainBase = 1, ZergBase = 2 };
    // SetCurrentSheet needs the names of these values to find a logical group, so a new sheet has
    // to be listed here too.
    BOOST_DESCRIBE_NESTED_ENUM(SheetType, None, MainBase, ZergBase)
    struct SkinChoice {
        // The form does not own this object or keep it; the pointer goes to the listener as the
        // click brought it.
        MapObject* Wearer;
        int32_t ClassId;
    };

    UIAction<> CurrentSheetChangedEvent, CloseEvent, ActivateShipEvent, RemoveUnitsEvent, RemoveSquadUnitsEvent,
        OnTimeBecameInThePastEvent, StartSquadWarAttackEvent;
    // Two blocks feed FinishNowEvent, the units one and the hero one, and the listener gets only
    // the DataType to tell what was meant.
    UIAction<DataType> ReinforceEvent, FinishNowEvent;
    UIAction<FactoryBuilderMapObject*> FactoryClickEvent;
    UIAction<MapObject*> HeroFinishNowEvent;
    UIAction<SkinChoice> SkinClickEvent;
    UIAction<SkinItem*> OnFakeSkinItemClickEvent;
    UIAction<int32_t> ShipSkinClickEvent;
    UIAction<SquadManagementData*> OpenSquadEvent, FindSquadEvent, RequestEvent;
    UIUniTaskAction<DataType> GoButtonClickEvent, OpenShipEvent;
    UIUniTaskAction<ZergCellData*> ZergClickedEvent;

    Handle<ZoText> TitleText, AttentionText;
    Handle<ZO_Btn> MainBaseButton, ZergBaseButton, BackToMapButton, AttackButton;
    Handle<SceneObject> MainBaseButtonLayout, ZergBaseButtonLayout, SquadWarButtonsRoot, AttentionRoot;
    // Refresh fills the deck of the current sheet alone, and SetCurrentSheet does not refresh.
    // After CurrentSheetChangedEvent the newly opened deck therefore needs a Refresh of its own.
    Handle<UIDeck> Deck, ZergDeck;
    Handle<Animator> CursorMarker;
    float CursorMarkerVisibilityTime = 60; // seconds

    void OnStart() override;
    void OnRemoved() override;
    void SetupMode(ReinforcementInputData::VisualMode visualMode);
    void SetupButtons(ButtonsSetup setup);
    SheetType CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(SheetType sheet);
    void Refresh(const Ref<ArmyManagementData>& data);
    void ShowCursorMarker();
    void HideCursorMarker();

    void OnClose() { InvokeUIAction(CloseEvent); }
    void StartSquadWarAttack() { InvokeUIAction(StartSquadWarAttackEvent); }
    // The click handlers are also named in the describe list below, so a rename has to be made in
    // both places.
    void MainBaseButtonClickHandler() { SetCurrentSheet(SheetType::MainBase); }
    void ZergBaseButtonClickHandler() { SetCurrentSheet(SheetType::ZergBase); }

private:
    void ListenToBlocks(bool listen);
    Task<> PointAtClose(CancellationToken token);

    // The pointer to the event is a template argument, so one template yields a separate member
    // function for each event, which Wiring can connect and disconnect.
    template <auto action> void Tell() { InvokeUIAction(this->*action); }
    template <auto action, class... Args> void PassOn(Args... args) { InvokeUIAction(this->*action, args...); }
    void OnSkinClick(MapObject* place, int32_t classId) { InvokeUIAction(SkinClickEvent, {place, classId}); }
    void OnShipSkinClick(ArmyOrEnergyData*, int32_t classId) { InvokeUIAction(ShipSkinClickEvent, classId); }

    SheetType _currentSheet = SheetType::None;
    // Holds at most one run of PointAtClose, as ShowCursorMarker starts none while this one is
    // running.
    RunSlot _markerJob;
    BOOST_DESCRIBE_CLASS(UIFormArmyManagement, (UIForm),
                         (TitleText, AttentionText, MainBaseButton, ZergBaseButton, BackToMapButton, AttackButton,
                          MainBaseButtonLayout, ZergBaseButtonLayout, SquadWarButtonsRoot, AttentionRoot, Deck,
                          ZergDeck, CursorMarker, CursorMarkerVisibilityTime, OnClose, StartSquadWarAttack,
                          MainBaseButtonClickHandler, ZergBaseButtonClickHandler),
                         (), ())
};

} // namespace orvanta

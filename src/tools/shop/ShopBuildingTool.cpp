/*
 * Runs one category page of the shop and the placement that can follow. ItemClickHandler sorts a
 * click: skins and some classes are settled directly, while other objects pass a dry run, after
 * which the shop form closes and a preview appears on the map. Touches move it through
 * MovePreviewTo, and Accept runs the real BuildAction, then closes the shop or starts the next
 * preview for MultiBuy items. EndPreviewObject clears the placement away. New ids are counted from
 * the view's LastObjectId, which has to be raised after a build.
 */
#include "tools/shop/ShopBuildingTool.h"
#include "config/ClassIds.h"
#include "config/Names.h"

#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/objects/MapObjectType.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "core/values/Int2.h"
#include "engine/base/Ref.h"
#include "features/pass/OrvantaPassHelper.h"
#include "model/world/LibModel.h"
#include "render/managers/PlateRenderMgr.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/InventoryActions.h"
#include "sync/commands/PlayerActions.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/notifications/FormNotifications.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/story/ArrowData.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/UIFormShop.h"
#include "ui/shop/UIShopItem.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {

using Tool = ShopBuildingTool;
using Ids = GlobalConstants::ObjectsClassIds;
using Refusals = GlobalConstants::ActionsErrorsCodes;
using Texts = GlobalConstants::ObjectsManipulationStrings;

static const Dictionary* Record(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
}

static int32_t ClassOf(int32_t code) {
    return DictionaryUtils::GetIntOrDefault(Record(code), "class_id", 0);
}

Ref<Tool> ShopBuildingTool::Create(SetupData setup) {
    return FactorySlot<Tool>().Create(std::move(setup));
}

ShopBuildingTool::ShopBuildingTool(SetupData setup)
    : ToolBase(setup.View)
    , _category(setup.Category)
    , _proxy(setup.Proxy)
    , _scrollToRecommendedObjClassId(setup.ScrollToRecommendedObjClassId) {
    CameraCallbacksHere = _supportOwnBackHandler = true;
    ShopItems = std::move(setup.ShopItems);
}

ShopBuildingTool::~ShopBuildingTool() = default;

void ShopBuildingTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    CameraRaycastControl& touches = *Holder::GameCamera->RaycastControl();
    wire(touches.OnRaycastHitCallback, &Tool::OnRaycastHit);
    wire(touches.OnDragCallback, &Tool::OnDragHandler);
    wire(touches.OnTouchDownCallback, &Tool::OnTouchDownHandler);
    wire(UIShopItem::OnShopItemHighlightedEvent, &Tool::OnShopItemHighlightedEventHandler);
    if (View()) wire(View()->ResourcesChanged, &Tool::RefreshPage);
}

void ShopBuildingTool::AddAllForms() {
    RegisterProxy<UIFormSelectedObject>(
        [this](UIFormSelectedObject& form) { Subscribe(form.ButtonClickEvent, &Tool::OnSelectedObjectButtonClicked); });
}

// The shop's form belongs to the parent.
void ShopBuildingTool::RemoveAllForms() {
    RemoveFormProxy(_proxy.get());
    ToolBase::RemoveAllForms();
}

Task<> ShopBuildingTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    if (IsDestroying()) co_return;
    // The caller's class id wins; below 1, the view's HighlightClassId is used, so 0 from the
    // caller and 7 in the view give 7. If neither is at least 1, no card is highlighted, yet
    // ScrollToRecommendedObj still looks for an unlocked one.
    const int32_t wanted =
        _scrollToRecommendedObjClassId >= 1 ? _scrollToRecommendedObjClassId : View()->HighlightClassId;
    // Written for each item of the category, false included, because the items are shared objects
    // and could keep an earlier highlight.
    for (const Ref<ShopItemDetails>& item : ShopItems[_category])
        item->Highlight =
            Holder::LibModel->TutorialCompleted() && !item->IsLocked() && wanted >= 1 && item->ItemClass == wanted;
    AddFormProxy(_proxy);
    SetupUIForm<UIFormShop>([this](UIFormShop& form) {
        Subscribe(form.ItemClickEvent, &Tool::ItemClickHandler);
        Subscribe(form.OnScrollWasDragged, &Tool::OnScrollWasDragged);
    });
    RefreshPage();
    ScrollToRecommendedObj(wanted);
}

void ShopBuildingTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    CursorMarkerTool::Clear();
    const auto* base = dynamic_cast<BuilderMapView*>(View());
    LibModel& model = *Holder::LibModel;
    // Leaving the page records that this category's limits were seen at the current command centre
    // upgrade. With the upgrade at 5 and 4 stored the action runs; with 5 stored it does not. The
    // tutorial and a base being taken down are left out.
    if (!(base && base->Destroying) && model.TutorialCompleted() &&
        model.Get(WorldSections::User, "upgrades", IntKey(Ids::CommandCenter)) !=
            model.Get(WorldSections::User, "limit_seen_for_cc", NameOf(_category)))
        New<SetLimitSeenForCCAction>(NameOf(_category))->RealRun();
    EndPreviewObject(stopAllJobs, /*hideChess=*/true);
    ToolBase::Destroy(stopAllJobs);
}

void ShopBuildingTool::CloseShop() {
    // Removes the child of the active tool, not this tool by name, so a whole branch of tools can
    // end here. Callers that still need the view afterwards hold a Ref to it.
    if (const Ref<ToolBase> root = View() ? View()->ActiveTool() : nullptr) root->RemoveChildTool(false);
}

// ---- The page

void ShopBuildingTool::RefreshPage() {
    SetupUIForm<UIFormShop>([this](UIFormShop& form) {
        form.Refresh(_category, ShopItems);
        form.UpdateResources();
    });
}

void ShopBuildingTool::ScrollToRecommendedObj(int32_t classId) {
    if (!Holder::LibModel->TutorialCompleted()) return;
    SetupUIForm<UIFormShop>([this, classId](UIFormShop& form) {
        const ShopItemList& items = ShopItems[_category];
        // With cards of classes 10 (locked), 20 and 30, a request for 30 scrolls to index 2, while
        // 99 falls back to the first unlocked card, index 1. A locked card that matches is still
        // scrolled to, though SetupTool does not highlight it.
        auto found = std::ranges::find_if(items, [classId](auto& item) { return item->ItemClass == classId; });
        if (found == items.end()) found = std::ranges::find_if(items, [](auto& item) { return !item->IsLocked(); });
        if (found != items.end()) form.scroll->ScrollTo(int32_t(found - items.begin()), /*smooth=*/false);
    });
}

void ShopBuildingTool::OnShopItemHighlightedEventHandler(UIShopItem& card, bool highlighted) {
    if (!highlighted || card.Data()->ItemClass != Ids::GalacticPort) return;
    // Remembers that the marker was set here, so OnScrollWasDragged clears it on the first drag
    // and leaves later markers alone.
    _clearCursorMarkerToolOnScrollDrag = true;
    CursorMarkerTool::Clear();
    const auto arrow = New<ArrowData>();
    arrow->UITarget = &card.rectTransform();
    arrow->Direction = CursorMarkerDirection::East;
    View()->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
    CursorMarkerTool::Instance().OkClicked.Clear();
}

void ShopBuildingTool::OnScrollWasDragged() {
    if (std::exchange(_clearCursorMarkerToolOnScrollDrag, false)) CursorMarkerTool::Clear();
}

// ---- Picking an item

Ref<ActionBase> ShopBuildingTool::BuildAt(Int2 cell, bool dryOnly) const {
    // The id is only proposed, not reserved: with a last id of 41, two calls in a row both give
    // 42. Whoever runs the action must raise LastObjectId, as Accept and CloseAfterTakingIds do.
    const int32_t id = View()->LastObjectId() + 1;
    return New<BuildAction>(_objCode, id, cell.x, cell.y, id, /*check_cc_lvl=*/0, dryOnly);
}

// The new objects may have come into the view already, and counted themselves.
AfterAction ShopBuildingTool::CloseAfterTakingIds(int32_t count) {
    // The target is fixed when the callback is made: last id 100 and count 3 give 103. If the view
    // has reached 105 by the time Done runs, the maximum keeps 105. The captured references keep
    // tool and view alive until then.
    return {.Done = [self = Ref(this), view = Ref(View()), last = View()->LastObjectId() + count](const Value&) {
        view->SetLastObjectId(std::max(last, view->LastObjectId()));
        self->CloseShop();
    }};
}

void ShopBuildingTool::ItemClickHandler(const UIEventArgs& args) {
    ShopItemDetails* item = nullptr;
    // While a preview is being placed, further card clicks are ignored, since _objCode must go on
    // naming the previewed object.
    if (!UIEventArgsWithObj::GetParamT(args, item) || _preview) return;
    _objCode = item->ItemCode;
    const int32_t classId = ClassOf(_objCode);
    const auto then = [this](void (Tool::*step)(const Value&)) {
        return AfterAction{.Done = CallbackObject(this, step), .Param = _objCode};
    };
    if (ShopItemDetails::IsItSkinItem(_objCode)) {
        if (!Holder::LibModel->IsSkinAvailable(_objCode))
            return ExecuteBuySkinWithPrompt(New<BuySkinAction>(_objCode), then(&Tool::OnSkinChanged));
        return ExecuteActionWithChecksAndPrompts(New<SwitchSkinEnabledAction>(_objCode), then(&Tool::OnSkinChanged));
    }
    if (classId == Ids::Factory) return BuildFactory();
    if (classId == Ids::UnitsLab) return PointAtUnitsLab();
    if (classId == Ids::Aurora) {
        MapObject* aurora = View()->Aurora.get();
        if (!aurora) return CloseShop();
        return HighlightObject(Ids::Aurora, "upgrade", aurora->GameObject(), aurora);
    }
    if (classId == Ids::GalacticPort)
        return ExecuteActionWithChecksAndPrompts(New<BuildGalacticPortAction>(), then(&Tool::OnPortBuiltHandler));

    Int2 start = GetCenterPosition();
    MapView::SetPositionWithinBuildableBorders(start);
    const auto side = [this](std::string_view key) {
        return DictionaryUtils::GetIntOrDefault(Record(_objCode), key, 1);
    };
    const Int2 cell = View()->GetBuildingPosition(start, side("Width"), side("Height"), /*returnFirstInsideMap=*/false);
    // Only a check, so that a refusal comes up before the player chooses a place. The cell found
    // here is a trial one; Accept creates a new action for the final cell.
    ExecuteActionWithChecksAndPrompts(BuildAt(cell, /*dryOnly=*/true), then(&Tool::BuildCheckCallback));
}

void ShopBuildingTool::BuildCheckCallback(const Value&) {
    constexpr Int2 dronesLaboratoryCell(-34, -54);
    // This class has a fixed cell, so it is built at once and skips the preview.
    if (ClassOf(_objCode) == Ids::DronesLaboratory)
        return ExecuteActionWithChecksAndPrompts(BuildAt(dronesLaboratoryCell), CloseAfterTakingIds(1));
    _proxy->CloseImmediately();
    BeginPreviewObject(std::nullopt).Forget();
}

void ShopBuildingTool::BuildFactory() {
    const MapObject* site = View()->FindResearchCenterWithMinX(/*freeOnly=*/true);
    if (!site) return ShowMessage(Refusals::CantGetMoreThanLimit);
    // The code, object id and cell come from the free research centre, not from _objCode. Three
    // ids are counted afterwards: with a last id of 100 the action gets 101, and the view ends at
    // 103 or more.
    ExecuteActionWithChecksAndPrompts(New<BuildAction>(site->Code(), site->ObjectId(), site->Position().x,
                                                       site->Position().y, View()->LastObjectId() + 1),
                                      CloseAfterTakingIds(3));
}

void ShopBuildingTool::PointAtUnitsLab() {
    const Ref<MapView> view = View();
    MapObject* found = view->FindFactoryWithMinXWithoutUnitsLab();
    if (!found) return ShowMessage(Refusals::NoFactoryWithoutUnitsLab);
    // If the factory has a lab object, that lab is pointed out for an upgrade. Otherwise the shop
    // closes and the camera moves to the factory, through the local view because this tool may
    // have ended.
    if (const auto* factory = dynamic_cast<FactoryBuilderMapObject*>(found); factory && factory->UnitsLab)
        return HighlightObject(Ids::UnitsLab, "upgrade", factory->UnitsLab->GameObject(), factory->UnitsLab.Get());
    CloseShop();
    view->MoveCameraToObj(found, /*persistent=*/false);
}

void ShopBuildingTool::OnSkinChanged(const Value&) {
    const Ref<MapView> view = View();
    view->SendActions(true);
    view->MoveCameraToObj(view->Ship.get(), /*persistent=*/false);
    CloseShop();
    view->UpdateIslandSkin();
}

void ShopBuildingTool::OnPortBuiltHandler(const Value&) {
    View()->SendActions(true);
    const Ref<BuilderMapView> base(dynamic_cast<BuilderMapView*>(View()));
    if (!base) return;
    // Three ways out: if a season can be started, this tool ends; if one is already running, the
    // port window is queued on its pass sheet and the shop closes; with neither, the view shows
    // the port in campaign mode.
    if (OrvantaPassHelper::TryStartPassSeason(*base)) return Destroy(false);
    if (OrvantaPassHelper::GetSeasonId() > 0) { // That is what he has built it for.
        base->ActiveTool()->SetNextNotification(New<OrvantaPortFormNotification>(OrvantaPortTool::Data{
            OrvantaPortTool::Sheet::OrvantaPass, OrvantaPortTool::Buttons::CaravanAndPassAndEmbassy}));
        return CloseShop();
    }
    base->EnterCampaignModeAndShowGalacticPort();
}

// ---- The preview

MapObject* ShopBuildingTool::Preview() const {
    // Null unless the view, its preview object and the scene object exist and _preview is set.
    // That flag is raised only after loading, so touches during the load find nothing to move.
    MapObject* preview = View() ? View()->PreviewObject.get() : nullptr;
    return _preview && preview && preview->GameObject() ? preview : nullptr;
}

Task<> ShopBuildingTool::BeginPreviewObject(std::optional<Int2> justBuilt) {
    View()->ResetHighlightClassAndAction();
    if (!co_await PreviewObject(_objCode, /*setupPreviewObject=*/!justBuilt) || IsDestroying()) co_return;
    _preview = true;
    MapObject* preview = Preview();
    if (!preview) co_return;
    // A follow-up preview hovers near the object just built and keeps the form and camera target
    // of the first one, which are set up only in the other branch.
    if (justBuilt) {
        HoverPreviewAt(*preview, NextCell(*preview, *justBuilt));
    } else {
        ShowUIForm<UIFormSelectedObject>("MainCanvas");
        Holder::TargetWatcher->SetTarget(&preview->GameObject()->GetTransform(), /*shouldStart=*/true,
                                         /*persistent=*/!Holder::LibModel->TutorialCompleted());
    }

    const Vector3 place = MapObject::GetFixedPosition(preview->Position(), preview->Width(), preview->Height());
    preview->SetDestinationXZ(place);
    if (preview->ShowRadius()) {
        _radiusPrefabCode = preview->GetRadiusPrefabCode();
        _radiusPrefab = SelectObjectTool::RequestRadius(*preview);
        if (_radiusPrefab) _animateScaleJob = SelectObjectTool::SetupRadiusSelect(*preview, _radiusPrefab.Get());
    }
    _objectSelectionPlane = MapObjectSelectionHelper::Instance().CreateSelection(
        place + Placing::PlateLift, nullptr, preview->Width(), preview->Height(), preview->ObjectId(),
        preview->ClassId());
    // The update stands first in the condition because it must run in both cases: it colours the
    // plate and sets the accept button. The sound is kept for follow-up previews, whose cell the
    // player did not choose.
    if (!UpdateObjectPlaneSelection(place, preview->Position()) && justBuilt) Placing::PlaySound("placed_denied");
    if (preview->IsDroneBay())
        SelectRepairPlateRenderMgr::instance().UpdateWaveCenterPos(place, /*in_resetPhase=*/false);
    if (preview->IsVoded())
        IncreaseDamagePlateRenderMgr::instance().UpdateWaveCenterPos(place, /*in_resetPhase=*/false);
}

// A wall continues its row.
Int2 ShopBuildingTool::NextCell(MapObject& preview, Int2 justBuilt) {
    // Swaps the remembered cell for the new one, so the wall search gets the last two cells and
    // can follow the row. After walls at (4, 7) and (5, 7) it receives both.
    const Int2 before = std::exchange(_lastBuildPos, justBuilt);
    Int2 next =
        preview.GetObjectType() == MapObjectType::Wall ? View()->GetNextWallPosition(justBuilt, before) : Int2();
    if (!next.Inited)
        next =
            View()->GetBuildingPosition(justBuilt, preview.Width(), preview.Height(), /*returnFirstInsideMap=*/false);
    return CheckBounds(next, preview) ? next : justBuilt;
}

void ShopBuildingTool::EndPreviewObject(bool stopAllJobs, bool hideChess) {
    if (hideChess) {
        Placing::ShowGrid(false);
        Placing::HidePlates();
    }
    TargetWatcher& camera = *Holder::TargetWatcher;
    // Outside the tutorial the camera is released only if it still follows this preview, so
    // another target is left alone. The test needs Preview(), so it has to come before EndPreview
    // and the reset of _preview.
    if (!Holder::LibModel->TutorialCompleted() ||
        (Preview() && camera.Target == &Preview()->GameObject()->GetTransform()))
        camera.ResetTarget();
    // Accept ends the preview, and Destroy ends it again when the tool closes. Emptying each field
    // as it is handed on keeps the second run from releasing the same object twice.
    MapObjectSelectionHelper::Instance().FreeSelection(std::exchange(_objectSelectionPlane, nullptr));
    if (const Handle<SceneObject> ring = std::exchange(_radiusPrefab, nullptr)) {
        SelectObjectTool::SetupRadiusScaleDeselect(_animateScaleJob, _radiusPrefabCode, ring.Get(), stopAllJobs);
        if (stopAllJobs) SelectObjectTool::StopOtherJobs = true;
    }
    if (View()) View()->EndPreview();
    _preview = false;
    Placing::AllowCameraDrag(true);
}

void ShopBuildingTool::MovePreviewTo(Int2 cell) {
    const Vector3 place = MapObject::GetFixedPosition(cell, Preview()->Width(), Preview()->Height());
    Preview()->SetDestinationXZ(place);
    UpdateObjectPlaneSelection(place, cell);
}

bool ShopBuildingTool::UpdateObjectPlaneSelection(const Vector3& position, Int2 cell) {
    // One test drives both the plate colour and the accept button, so they cannot disagree.
    // position and cell must describe the same place, or the plate would show the state of another
    // cell.
    const bool isFree = !ObjectCanNotBePlacedOnPosition(*Preview(), cell);
    if (_objectSelectionPlane) _objectSelectionPlane->MoveImmediate(position + Placing::PlateLift);
    if (_radiusPrefab) _radiusPrefab->GetTransform().SetPosition(position + Placing::PlateLift);
    MapObjectSelectionHelper::SetupColorForSelectionGridPrefab(_objectSelectionPlane, /*red=*/!isFree);
    UpdateAcceptButton(isFree);
    return isFree;
}

void ShopBuildingTool::OnTouchDownHandler(const Vector3& hit) {
    if (const MapObject* preview = Preview()) _drag.Touch(*preview, hit);
}

void ShopBuildingTool::OnDragHandler(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    const std::optional<Int2> target = _drag.Move(Preview(), hit);
    // A drag past the border leaves the preview at its last cell without a message. A taken cell
    // within bounds is allowed, and the plate turns red there.
    if (target && CheckBounds(*target, *Preview())) MovePreviewTo(*target);
}

void ShopBuildingTool::OnRaycastHit(const Vector3& hit) {
    if (!CameraCallbacksCheck() || !Preview()) return;
    // A tap on the preview itself is no request to move it. After a drag the hit is still handled,
    // with the drag's offset passed along to find the cell.
    if (!_drag.HasMoved() && Placing::IsOnModel(*Preview(), hit)) return;
    if (const auto target =
            CellAfterTap(*Preview(), Placing::CellOf(hit), _drag.HasMoved() ? &_drag.Offset() : nullptr))
        return MovePreviewTo(*target);
    ShowMessage(Texts::OutOfBounds.Text());
    Placing::PlaySound("placed_denied");
}

// ---- Building

void ShopBuildingTool::OnSelectedObjectButtonClicked(const UIEventArgs& args) {
    std::string action;
    if (!Preview() || !UIEventArgsWithObj::GetParamString(args, action)) return;
    if (action == ActionNames::Refuse) CloseShop();
    // The destination counts, not the place where the model stands now, as it may still be on its
    // way.
    if (action == ActionNames::Accept) Accept(Placing::CellOf(Preview()->DestinationXZ()));
}

void ShopBuildingTool::Accept(Int2 cell) {
    if (!CheckBounds(cell, *Preview())) return ShowMessage(Texts::OutOfBounds.Text());
    if (ObjectCanNotBePlacedOnPosition(*Preview(), cell)) return ShowMessage(Texts::CanNotBuildHere.Text());
    const auto whyRefused = [](const Ref<ActionBase>& tried) {
        return ActionBase::ErrorCode(tried->GetFirstError().get());
    };
    const Ref<ActionBase> build = BuildAt(cell);
    // An empty text means that the dry run passed. For a lack of resources a fresh action takes
    // the route with prompts, which closes the shop when done, even for MultiBuy items. Other
    // refusals are shown, and the preview stays for another try.
    if (const std::string error = build->DryRun(); !error.empty()) {
        if (whyRefused(build) == Refusals::InsufficientResource)
            return ExecuteActionWithChecksAndPrompts(BuildAt(cell), CloseAfterTakingIds(1));
        ShowMessage(error);
        return HighlightWithDialog(*build, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
    }

    const Ref<MapView> view = View();
    const bool multiBuy = DictionaryUtils::GetBoolOrDefault(Record(_objCode), "MultiBuy", false);
    EndPreviewObject(/*stopAllJobs=*/false, /*hideChess=*/!multiBuy);
    // build took its id when it was created, so the count is raised to match: a last id of 50
    // gives the object 51, the count becomes 51, and another below gets 52.
    view->SetLastObjectId(view->LastObjectId() + 1);
    build->RealRun();
    if (!multiBuy) CloseShop();
    view->SendActions(true);
    if (IsDestroying()) return;

    const Ref<ActionBase> another = BuildAt(cell);
    // The trial uses the cell just built on, so a refusal over the place is to be expected and
    // does not matter. Only a reached limit ends the series.
    if (another->DryRun().empty() || whyRefused(another) != Refusals::LimitHasBeenReached)
        return BeginPreviewObject(cell).Forget();
    ShowMessage(DictionaryUtils::GetValueOrDefault(Refusals::LocalizationCodes,
                                                   GlobalConstants::ActionsErrorsCodes::LimitHasBeenReachedNoFormat,
                                                   std::string(Refusals::LimitHasBeenReached)));
    CloseShop();
}

} // namespace orvanta

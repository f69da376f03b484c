/*
 * Shows one module card in a modal window and carries out what the player presses there: upgrade,
 * activate, apply or show its owner. What was done is collected in _actionsDone and handed to the
 * caller's ToolDestroyedEvent when the tool is destroyed. After an upgrade the card is read again
 * from the world, as _inputData still holds the one given at the start.
 */
#include "tools/upgrade/ModuleInfoTool.h"

#include "battle/objects/MapObject.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "features/skins/CardsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/LibModel.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/commands/InventoryActions.h"
#include "tools/chain/ToolForms.h"
#include "ui/upgrade/UIFormModuleInfo.h"
#include "views/map/MapView.h"
#include "visuals/camera/TargetWatcher.h"

namespace orvanta {

using Tool = ModuleInfoTool;

Ref<Tool> ModuleInfoTool::Create(MapView* view, ToolInputData inputData) {
    return Holder::ModuleInfoToolFactory.Create(view, std::move(inputData));
}

ModuleInfoTool::ModuleInfoTool(MapView* view, ToolInputData inputData, CardsHelper& cardsHelper, LibModel& libModel)
    : ToolBase(view)
    , _inputData(std::move(inputData))
    , _cardsHelper(cardsHelper)
    , _libModel(libModel) {}

ModuleInfoTool::~ModuleInfoTool() = default;

void ModuleInfoTool::Destroy(bool stopAllJobs) {
    ToolBase::Destroy(stopAllJobs);
    // Called after the base has ended the tool, and moved out of _inputData first, so the tool
    // does not keep what the callback holds.
    std::exchange(_inputData.ToolDestroyedEvent, {})(_actionsDone);
}

void ModuleInfoTool::AddAllForms() {
    ShowFormModal<UIFormModuleInfo>([this](UIFormModuleInfo& form) { SetupFormModuleInfo(form); });
}

void ModuleInfoTool::SetupFormModuleInfo(UIFormModuleInfo& form) {
    Subscribe(form.CloseClicked, &Tool::CloseEventHandler);
    Subscribe(form.UpgradeClicked, &Tool::UpgradeEventHandler);
    Subscribe(form.ActivateClicked, &Tool::ActivateEventHandler);
    Subscribe(form.ApplyClicked, &Tool::ApplyEventHandler);
    Subscribe(form.ShowOwnerClicked, &Tool::ShowOwnerEventHandler);
    RefreshFormModuleInfo(_inputData.CardItem);
}

void ModuleInfoTool::RefreshFormModuleInfo(const CardItem& cardItem) {
    // A code from 1 up is taken as it is; with 0, say, it is looked up by class id, asking for the
    // first level if that gives zero.
    const int32_t code =
        cardItem.Code >= 1
            ? cardItem.Code
            : SkinsHelper::GetSkinCode(cardItem.ClassId, /*returnFirstLevelIfZero=*/true, /*checkVisit=*/true);
    if (auto* form = GetForm<UIFormModuleInfo>())
        form->SetViewModel(New<UIFormModuleInfoViewModel>(_cardsHelper.GetModuleInfo(code, _inputData.CanApply)));
}

void ModuleInfoTool::RefreshModuleInfo() {
    const int32_t classId = _inputData.CardItem.ClassId;
    // The class id names the card across upgrades, but its code can change, so the code comes from
    // the Cards section, not from _inputData.
    const std::vector<CardItem> cards =
        _cardsHelper.GetCards({}, _libModel.Get(WorldSections::Cards, IntKey(classId), "code"));
    if (cards.empty())
        return zoLog::Error(this, Format("RefreshModuleInfo -> cardItem == null, cardClassId: {0}", classId));
    RefreshFormModuleInfo(cards.front());
}

void ModuleInfoTool::UpgradeEventHandler() {
    const auto upgraded = [this](const Value&) {
        View()->SendActions(/*notifyNow=*/true);
        RefreshModuleInfo();
        // Recorded once: after three upgrades the list still holds a single Upgraded.
        if (std::ranges::count(_actionsDone, ToolActions::Upgraded) == 0) _actionsDone.push_back(ToolActions::Upgraded);
        MasterAudioHelper::Play2DSound("gui", "card_upgrade");
    };
    ExecuteActionWithChecksAndPrompts(New<UpgradeCardAction>(_inputData.CardItem.ClassId),
                                      {.Done = Owned(this, upgraded)});
}

void ModuleInfoTool::ActivateEventHandler() {
    // A refused activation leaves the window open with nothing recorded.
    if (!ExecuteAction(New<FirstSkinActivationAction>(_inputData.CardItem.ClassId), /*showMessage=*/true)) return;
    View()->SendActions(/*notifyNow=*/true);
    ApplyEventHandler();
}

void ModuleInfoTool::ApplyEventHandler() {
    // Applying is left to whoever receives the list; here it is only noted before the window
    // closes. A successful activation ends this way too.
    _actionsDone.push_back(ToolActions::Applied);
    Destroy(/*stopAllJobs=*/false);
}

void ModuleInfoTool::ShowOwnerEventHandler() {
    MapObject* owner = View()->FindObjectById(_inputData.CardItem.OwnerMapId);
    // The owner may be missing from the view or have no game object; then neither camera nor
    // highlight has a target.
    if (!owner || !owner->GameObject()) return;
    Holder::TargetWatcher->SetTarget(&owner->GameObject()->GetTransform(), /*shouldStart=*/true, /*persistent=*/false,
                                     /*speed=*/1.5f);
    HighlightObject(owner->ObjectId(), "skins", owner->GameObject(), owner);
}

} // namespace orvanta

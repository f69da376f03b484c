/*
 * Gets box data from the Lua scripts, keeps previews in a cache, and runs the commands that open
 * and buy boxes. The lookups of icon, name and numeric id go through GetUniversalBoxPreviewItem,
 * which asks the scripts on a miss and stores what it got. Opening and buying check the command
 * first and then have LibProcessor process the requests. The cache is shared by the const getters
 * and is dropped when the app restarts.
 */
#include "features/boxes/UniversalBoxHelper.h"

#include "app/signals/SyncSignals.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/SceneObject.h"
#include "features/skins/FragmentsObserver.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "ui/boxes/NotHarvesterUniversalContainer.h"
#include "ui/boxes/UniversalBox.h"

namespace orvanta {

using Helper = UniversalBoxHelper;

static const RegisteredService<UniversalBoxHelper> service;

namespace {

// The shape of a script's answer: the described member name has to match the key that the script
// returns.
struct UniversalBoxLua {
    std::vector<Ref<UniversalBox>> items;
    BOOST_DESCRIBE_CLASS(UniversalBoxLua, (), (items), (), ())
};

struct UniversalBoxItemsLua {
    std::vector<Ref<UniversalBoxItem>> items;
    BOOST_DESCRIBE_CLASS(UniversalBoxItemsLua, (), (items), (), ())
};

} // namespace

void UniversalBoxHelper::Construct(SignalBus& signalBus, Lazy<FragmentsObserver>& fragmentsObserver) {
    _fragmentsObserver = &fragmentsObserver;
    signalBus.Subscribe<RestartAppSignal>(this, &Helper::OnRestart);
}

std::vector<std::string> UniversalBoxHelper::GetUniversalBoxIds() const {
    std::vector<std::string> ids;
    if (const Dictionary* boxes = Holder::ConfigQueryHelpers->GetUniversalBoxesConfigs())
        for (const auto& [id, box] : *boxes) ids.emplace_back(id);
    return ids;
}

UniversalBoxHelper::OrError<Ref<UniversalBox>> UniversalBoxHelper::GetBoxPreview(std::string_view boxId) const {
    const auto answer =
        Holder::LuaHelper->CallFunction<UniversalBoxLua>("zo.fillBoxWithPossibleItems", LuaHelper::Twice(boxId));
    // One id must give exactly one box; an empty list or several boxes count as a failure.
    if (!answer || answer->items.size() != 1)
        return {.Error = GlobalConstants::ActionsErrorsCodes::NoUniversalBoxReceived};
    return {answer->items.front()};
}

Ref<UniversalBox> UniversalBoxHelper::GetUniversalBoxPreviewItem(std::string_view boxId) const {
    if (boxId.empty()) return nullptr;
    // A cached preview is handed out as the same shared object, so a change made to it shows up
    // for other callers until the restart signal.
    if (const auto known = _boxesPreviewsByBoxId.find(boxId); known != _boxesPreviewsByBoxId.end())
        return known->second;
    const auto [box, error] = GetBoxPreview(boxId);
    // The key is the code inside the answer, not the argument, so a later lookup hits only if the
    // two are equal. Failures are not cached and are asked for and logged again.
    if (box) return _boxesPreviewsByBoxId[box->code] = box;
    zoLog::Error("UniversalBoxHelper", error.empty() ? "GetUniversalBoxPreviewItem -> box is null" : error);
    return nullptr;
}

Ref<UniversalBox> UniversalBoxHelper::GetUniversalBoxPreviewItem(int32_t code) const {
    // The cache is keyed by text, so the numeric code is searched for among the values. On a miss
    // the config translates it to the text id; an unknown code becomes an empty id, which returns
    // null without a script call or a log entry.
    for (const auto& [id, box] : _boxesPreviewsByBoxId)
        if (box->id == code) return box;
    return GetUniversalBoxPreviewItem(Holder::ConfigQueryHelpers->GetUniversalBoxId(code).value_or(""));
}

static std::string IconOf(const Ref<UniversalBox>& box) {
    return box ? box->iconName : "";
}

static std::string NameOfBox(const Ref<UniversalBox>& box) {
    return box ? L10N::GetLocalizedOrInputValue(box->nameKey) : "";
}

std::string UniversalBoxHelper::GetUniversalBoxIconId(int32_t code) const {
    return IconOf(GetUniversalBoxPreviewItem(code));
}

std::string UniversalBoxHelper::GetUniversalBoxIconId(std::string_view boxId) const {
    return IconOf(GetUniversalBoxPreviewItem(boxId));
}

std::string UniversalBoxHelper::GetUniversalBoxName(int32_t code) const {
    return NameOfBox(GetUniversalBoxPreviewItem(code));
}

std::string UniversalBoxHelper::GetUniversalBoxPreviewName(std::string_view boxId) const {
    return NameOfBox(GetUniversalBoxPreviewItem(boxId));
}

int32_t UniversalBoxHelper::GetUniversalBoxId(std::string_view boxId) const {
    const Ref<UniversalBox> box = GetUniversalBoxPreviewItem(boxId);
    return box ? box->id : 0;
}

std::vector<Ref<UniversalBox>> UniversalBoxHelper::GetCurrentUserBoxes() const {
    return Holder::LuaHelper->CallFunction<UniversalBoxLua>("zo.getCurrentUserBoxes", {})
        .value_or(UniversalBoxLua{})
        .items;
}

UniversalBoxHelper::Boxes UniversalBoxHelper::GetBoxes(const Changes& changes) {
    Boxes gained;
    // Only growth counts: a change from 2 to 5 adds 3, and one from 5 to 2 is skipped. Several
    // changes of one box are summed under its name.
    for (const Ref<ChangeValue>& change : changes)
        if (change->Class == "boxes" && change->Object == "inventory" && change->Value > change->OldValue)
            gained[change->Name] += change->Value - change->OldValue;
    return gained;
}

UniversalBoxHelper::OrError<std::vector<Ref<UniversalBoxItem>>> UniversalBoxHelper::OpenBox(std::string_view boxId,
                                                                                            bool dryMode) {
    const Ref<Dictionary> question = Dictionary{
        {"cmd", "open_box"},
        {"box_id", boxId},
        {"at", Holder::SyncQueue->ServerTimeSec()},
        {"object_id", ActionBase::GlobalObjectId},
        {"object_code",
         ActionBase::GlobalCode}}.Copy();
    // The loot is asked for before the command runs, while the box has not yet been opened by this
    // call.
    const auto loot =
        Holder::LuaHelper->CallFunction<UniversalBoxItemsLua>("zo.getOpenBoxItems", LuaHelper::Twice(question));
    if (!loot) return {.Error = "zo.getOpenBoxItems get BoxItems error "};
    const auto opening = New<OpenBoxAction>(boxId);
    // The dry run comes first in both modes, so a refused opening returns its error before
    // anything is carried out.
    if (std::string error = opening->DryRun(); !error.empty()) return {.Error = std::move(error)};
    if (!dryMode) {
        opening->RealRun();
        Holder::LibProcessor->ProcessRequests(true);
    }
    // An empty list is reported as "nodata". Outside dry mode the opening has been carried out by
    // then, so this error does not mean that the box is still there.
    return {loot->items, loot->items.empty() ? "nodata" : ""};
}

UniversalBoxHelper::OrError<Ref<UniversalBox>> UniversalBoxHelper::BuyBox(std::string_view boxId) {
    const auto purchase = New<BuyBoxAction>(boxId);
    if (!purchase->ExecuteAction()) return {.Error = purchase->Result};
    // The purchase is processed before the user's boxes are read, so that the new box can be among
    // them.
    Holder::LibProcessor->ProcessRequests(true);
    for (const Ref<UniversalBox>& box : GetCurrentUserBoxes())
        if (box->code == boxId) return {box};
    // Bought but not found in the list: both the value and the error are empty, so callers must
    // test the value as well.
    return {};
}

// The texts are taken by value because a coroutine outlives the call expression, and a view of the
// caller's string could dangle after the first suspension. A cancelled load also ends without a
// model but is not logged.
static Task<Handle<SceneObject>> LoadModel(std::string path, std::string complaint, CancellationToken token) {
    const Handle<SceneObject> model = co_await ObjectsPool::instance().request_obj_instance_async(
        path, "", {}, {}, ObjectPrefabType::Unknown, token, {}, true);
    if (!model && !token.IsCancelled()) zoLog::Error(nullptr, Format(complaint, path));
    co_return model;
}

Task<Handle<SceneObject>> UniversalBoxHelper::GetHarvesterUniversalBoxObject(CancellationToken cancellationToken) {
    return LoadModel(std::string(HarvesterUniversalBoxPrefabPath),
                     "No universal container harvester model found, path: {0}", cancellationToken);
}

Task<Handle<SceneObject>> UniversalBoxHelper::GetUniversalBoxObject(std::string boxId,
                                                                    CancellationToken cancellationToken) {
    // Asks the scripts directly and neither reads nor fills the preview cache. Without a box there
    // is nothing to colour the model by, so no model is loaded.
    const auto [box, error] = GetBoxPreview(boxId);
    if (!error.empty()) zoLog::Error("UniversalBoxHelper", error);
    if (!box) co_return nullptr;
    const Handle<SceneObject> model = co_await LoadModel(std::string(UniversalBoxPrefabPath),
                                                         "No universal box model found, path: {0}", cancellationToken);
    // The search includes inactive objects, so the component is found even if its part of the
    // model is switched off. A model without it is returned as it was loaded.
    if (auto* looks = model ? model->GetComponentBelow<NotHarvesterUniversalContainer>(Search::WithInactive) : nullptr)
        looks->SetupMaterials(box->modelName, box->sealName);
    co_return model;
}

} // namespace orvanta

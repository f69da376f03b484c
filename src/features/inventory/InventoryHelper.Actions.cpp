/*
 * Decides whether an inventory item can be used, what its button shows and which command a click
 * sends. Most rules live in Lua: a question goes out as a dictionary, and an empty answer makes
 * the caller fall back to a default. The config switches inventory_v2 and can_use_inventory_lua
 * choose between the scripts and simpler built-in behaviour. Using an item goes through a prompt,
 * and only after Yes is the target resolved and the command built. The last part handles items
 * over the limit by offering to sell the surplus and waiting for the player's choice.
 */
#include "features/inventory/InventoryHelper.h"

#include "app/root/AppViews.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "model/world/Label.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardData.h"
#include "model/world/PassRewardType.h"
#include "model/world/ResourceType.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/InventoryActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolBase.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using Helper = InventoryHelper;

namespace {

// BOOST_DESCRIBE_CLASS publishes the member names for reflection, so renaming a member of these
// answer structs changes what generic code sees and not just this file.
struct ActionButtonDataResult {
    std::optional<Helper::ActionButtonData> result;
    BOOST_DESCRIBE_CLASS(ActionButtonDataResult, (), (result), (), ())
};

// Zero stands for "no boosted hero", and GetBoostedHeroLevel then keeps the default level.
struct BoostedHeroCodeResult {
    int32_t heroCode = 0;
    BOOST_DESCRIBE_CLASS(BoostedHeroCodeResult, (), (heroCode), (), ())
};

struct MapIdForActionResult {
    std::optional<int32_t> MapId;
    BOOST_DESCRIBE_CLASS(MapIdForActionResult, (), (MapId), (), ())
};

struct SellLimitRarityMessageData {
    Label Title, Description, SellPriceText;
    // The surplus to sell, not the number of items being received: it is what SellLimitRarity gets
    // after a Yes.
    int32_t Count = 0;
    BOOST_DESCRIBE_CLASS(SellLimitRarityMessageData, (), (Title, Description, SellPriceText, Count), (), ())
};

template <class T> std::optional<T> Ask(std::string_view function, const Dictionary& question) {
    return Holder::LuaHelper->CallFunction<T>(function, LuaHelper::Twice(question.Copy()));
}

// Questions carry the server's time, so cooldowns and boosts do not depend on the clock of the
// device.
int32_t Now() {
    return Holder::SyncQueue->ServerTimeSec();
}

// With the switch at 0 the script is not called and the answer is empty, which reads as no
// cooldown, no boost or no label. The key is a parameter because the cooldown script expects
// "inventoryCode" and the other two expect "code".
template <class T> std::optional<T> AskIfScripted(std::string_view function, std::string_view key, int32_t code) {
    if (ConfigConstants::can_use_inventory_lua == 0) return {};
    Dictionary question{{"at", Now()}};
    question.Set(key, code);
    return Ask<T>(function, question);
}

} // namespace

// The answer is the refusal: an empty result means the item can be used, and a label says why it
// cannot. The question is sent whatever can_use_inventory_lua says.
std::optional<Label> InventoryHelper::CanUseRarity(int32_t inventoryCode, std::optional<int32_t> mapId) {
    Dictionary question{{"at", Now()}, {"code", inventoryCode}};
    if (mapId) question.Set("mapId", *mapId);
    return Ask<Label>("zo.CanUseRarity", question);
}

std::optional<InventoryHelper::InventoryCooldownData> InventoryHelper::GetInventoryCooldown(int32_t inventoryCode) {
    return AskIfScripted<InventoryCooldownData>("zo.getInventoryCooldown", "inventoryCode", inventoryCode);
}

std::optional<InventoryHelper::InventoryBoostData> InventoryHelper::GetRarityBoostTill(int32_t inventoryCode) {
    return AskIfScripted<InventoryBoostData>("zo.getRarityBoostTime", "code", inventoryCode);
}

std::optional<InventoryHelper::BottomLabelData> InventoryHelper::GetSelectObjectBottomLabel(int32_t inventoryCode) {
    return AskIfScripted<BottomLabelData>("zo.getSelectObjectBottomLabel", "code", inventoryCode);
}

int32_t InventoryHelper::GetBoostedHeroLevel(int32_t heroCode, int32_t defaultHeroLevel, int32_t rarityCode,
                                             int32_t cCLevel) {
    if (ConfigConstants::inventory_v2 == 0) return defaultHeroLevel;
    const auto boosted = Ask<BoostedHeroCodeResult>(
        "zo.getBoostedHeroCode", {{"heroCode", heroCode}, {"rarityCode", rarityCode}, {"commandCenterLevel", cCLevel}});
    // With a default of 3, the result stays 3 if there is no answer, if heroCode is 0 or if the
    // boosted hero's config has no level. If that config says level 5, the result is 5.
    if (!boosted || boosted->heroCode == 0) return defaultHeroLevel;
    return DictionaryUtils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigHeroByCode(boosted->heroCode), "level",
                                            defaultHeroLevel);
}

bool InventoryHelper::IsInventoryActionUnavailable(MapView*, InventoryAction action, UnavailabilityReason& reason,
                                                   MapObject* selectedObject) {
    // Clears what an earlier call left, so an old text or cooldown cannot survive. When the
    // feature is off the method returns true with this empty reason.
    reason = {};
    if (!Feature::InventoryItems()) return true;
    const int32_t code = GetInventoryItem(action).code;
    const auto refusal = CanUseRarity(code, selectedObject ? std::optional(selectedObject->ObjectId()) : std::nullopt);
    if (!refusal) return false;
    reason.Reason = refusal->Text();
    // The cooldown is asked for only after a refusal. Without cooldown data UnavailableByCooldown
    // stays false, and the reason text alone explains the refusal.
    if (const auto cooldown = GetInventoryCooldown(code)) reason.CooldownData = cooldown->CooldownData;
    reason.UnavailableByCooldown = reason.CooldownData.has_value();
    return true;
}

// ---- The action bar

std::optional<InventoryHelper::ActionButtonData>
InventoryHelper::GetInventoryActionButtonData(int32_t objectId, InventoryAction action, std::optional<bool> ccCannon,
                                              std::optional<int32_t> unitClassId) {
    if (ConfigConstants::inventory_v2 != 1) return ActionButtonData{.ActionButtonIsDisabled = true};
    Dictionary question{
        {"at", Now()}, {"mapId", objectId}, {"code", GetInventoryItem(action).code}, {"cmd", NameOf(action)}};
    // Three cases reach the script: no key when the caller does not say, otherwise 0 or 1.
    if (ccCannon) question.Set("CcCannon", *ccCannon ? 1 : 0);
    if (unitClassId) question.Set("unit_class_id", *unitClassId);
    const auto answer = Ask<ActionButtonDataResult>("zo.getActionButtonData", question);
    return answer ? answer->result : std::nullopt;
}

// False leaves data null, both for an action name that matches no InventoryAction and when the
// feature is off. Without an object, id and class are sent as 0.
bool InventoryHelper::GetSelectedObjectDataInventory(std::string_view action, std::string_view, MapObject* obj,
                                                     Ref<SelectedObjectData>& data) {
    data = nullptr;
    const auto named = EnumNamed<InventoryAction>(action);
    if (!named || !Feature::InventoryItems()) return false;
    data =
        GetInventorySelectedObjectData(GetInventoryItem(*named), obj ? obj->ObjectId() : 0, obj ? obj->ClassId() : 0);
    return true;
}

Ref<SelectedObjectData> InventoryHelper::GetInventorySelectedObjectData(const InventoryItem& item, int32_t objectId,
                                                                        int32_t classId) {
    const auto data = New<SelectedObjectData>();
    // The switch is tested before the call because GetInventoryActionButtonData answers with a
    // disabled button, not with nothing, when inventory_v2 is not 1. Without the test the fallback
    // below would not be reached and the button would be disabled.
    const auto button =
        ConfigConstants::inventory_v2 == 1 ? GetInventoryActionButtonData(objectId, item.action) : std::nullopt;
    if (!button) {
        data->ClassId = data->InventoryIconId = std::to_string(classId);
        data->InventoryActionIconId = item.action_icon;
        data->actionName = NameOf(item.action);
        return data;
    }
    data->ClassId = std::to_string(button->ClassId);
    data->InventoryIconId = button->InventoryIconId;
    data->InventoryActionIconId = button->InventoryActionIconId;
    data->actionName = button->ActionName;
    data->mainText = button->MainActionButtonText.Text();
    data->additionalText1 = button->AdditionalText.Text();
    data->disabled = button->ActionButtonIsDisabled;
    return data;
}

// ---- The command

MapObject* InventoryHelper::CheckMapObjectForActions(MapObject* obj, int32_t inventoryCode) {
    if (ConfigConstants::inventory_v2 != 1) {
        // A null obj is fine here: the cast gives null and obj is returned as it came.
        const auto* factory = dynamic_cast<FactoryBuilderMapObject*>(obj);
        return factory ? factory->ResearchCenter() : obj;
    }
    if (!obj) return nullptr;
    const auto answer =
        Ask<MapIdForActionResult>("zo.checkMapIdForAction", {{"mapId", obj->ObjectId()}, {"code", inventoryCode}});
    const MapView* view = Holder::AppViews->CityMapView();
    // Without an answer, an open city view or an object with that id, the command stays on the
    // object the player selected.
    MapObject* target = answer && answer->MapId && view ? view->FindObjectById(*answer->MapId) : nullptr;
    return target ? target : obj;
}

Ref<ActionBase> InventoryHelper::GetInventoryAction(const InventoryItem& item, MapObject* obj, const Dictionary* pars) {
    // Items marked cc_action ignore the selected object and, like a use without an object, go out
    // with the global code, any state and the global object id.
    if (obj && !item.cc_action)
        return InventoryActionBuilder::CreateAction(item.code, obj->Code(), obj->State(), obj->ObjectId(), pars);
    return InventoryActionBuilder::CreateAction(item.code, ActionBase::GlobalCode, ActionBase::AnyState,
                                                ActionBase::GlobalObjectId, pars);
}

// Who fills his storages is told what that brings: a convoy is used up, however little they have room for.
static std::string RoomToFill(InventoryAction action) {
    using enum ResourceType;
    constexpr std::pair<InventoryAction, ResourceType> convoys[] = {
        {InventoryAction::fill_mineral_storages, minerals},
        {InventoryAction::fill_uranium_storages, uranium},
        {InventoryAction::fill_gold_ore_storages, gold_ore},
    };
    const auto convoy = std::ranges::find(convoys, action, &std::pair<InventoryAction, ResourceType>::first);
    if (convoy == std::end(convoys)) return {};
    const auto number = [name = NameOf(convoy->second)](std::string_view of) {
        return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, of, name);
    };
    // Storage can hold more than its limit, so the room is cut off at zero: a limit of 1000 with
    // 850 stored gives 150, and with 1200 stored gives 0 instead of -200.
    const std::string room = L10N::GetPluralOfResorceTypeEnum(std::max(number("limits") - number("resources"), 0),
                                                              convoy->second, /*withoutDigitalValue=*/false,
                                                              /*genetive=*/false);
    return "\n" + L10N::Format("inventory_room", {room});
}

void InventoryHelper::CreateInventoryActionWithPromptDialog(ToolBase& tool, const InventoryItem& item, MapObject* obj,
                                                            Callback<void(const Ref<ActionBase>&)> onYes,
                                                            Ref<Dictionary> pars, int32_t overrideClassId,
                                                            int32_t overrideCode) {
    if (tool.IsDestroying()) return;
    // Title and prompt are computed now, so the room named in the text is that of the moment the
    // dialog is prepared.
    const auto ask = [title = GetInventoryName(item),
                      prompt =
                          GetInventoryActionPrompt(item, obj, overrideClassId, overrideCode) + RoomToFill(item.action),
                      icon = item.main_icon](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, title, prompt);
        form.ShowSubject(icon);
    };
    const auto use = [owner = Handle<ToolBase>(&tool), target = Ref<MapObject>(obj), item, pars,
                      onYes](const UIEventArgs&) {
        // The player may answer long after the prompt was opened, so the tool is checked again
        // before anything is sent.
        if (!owner || owner->IsDestroying()) return;
        // The target is resolved on Yes and not when the prompt opens, so the script judges the
        // state at that moment.
        const Ref<ActionBase> command =
            GetInventoryAction(item, CheckMapObjectForActions(target.get(), item.code), pars.get());
        if (command) onYes(command);
    };
    tool.AddMessageBoxTool(MessageBoxOptions{.Modal = true, .SetUp = ask, .Yes = use}).Forget();
}

// ---- A reward that does not fit

Task<InventoryHelper::CheckRewardLimitResult>
InventoryHelper::CheckRewardLimit(ToolBase& tool, Ref<PassRewardData> data, CancellationToken token) {
    // Only rarity rewards with a numeric code can hit the limit; other rewards return NoLimit
    // without asking.
    const auto code = data->type == PassRewardType::rarity ? Strings::ParseInt(data->code) : std::nullopt;
    if (!code) co_return CheckRewardLimitResult::NoLimit;
    co_return co_await CheckInventoryItemLimit(tool, *code, data->count, token);
}

Task<InventoryHelper::CheckRewardLimitResult>
InventoryHelper::CheckInventoryItemLimit(ToolBase& tool, int32_t code, int32_t count, CancellationToken token) {
    using enum CheckRewardLimitResult;
    const auto limit =
        Ask<SellLimitRarityMessageData>("zo.getInventoryLimitReachedError", {{"code", code}, {"count", count}});
    if (!limit) co_return NoLimit;
    // None means "not answered yet". The value is shared because the dialog's callback can outlive
    // this coroutine when the wait is cancelled.
    const auto result = std::make_shared<CheckRewardLimitResult>(None);
    const auto answered = [owner = Handle<ToolBase>(&tool), result, code, token,
                           surplus = limit->Count](const UIEventArgs& args) {
        MessageBoxTool::ChosenOption chosen{};
        UIEventArgsWithObj::GetParamEnum(args, chosen);
        // A Yes that comes after the tool is gone or the token is cancelled sells nothing and
        // counts as Cancel.
        const bool sells = chosen == MessageBoxTool::ChosenOption::Yes && owner && !token.IsCancelled();
        if (sells) owner->SellLimitRarity(code, surplus);
        *result = sells ? SellLimit : Cancel;
    };
    tool.ShowMessageBox(limit->Title.Text(),
                        Format("{0}\n\n{1}", limit->Description.Text(), limit->SellPriceText.Text()), answered);
    // Waits until the callback has replaced None, so each path through it must write a result. A
    // cancelled token ends the wait, and the caller gets Cancel.
    const bool cancelled = co_await Frame::Until([result] { return *result != None; }, token).Quietly();
    co_return cancelled ? Cancel : *result;
}

} // namespace orvanta

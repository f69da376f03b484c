/*
 * Tells what collecting from a building would give, and picks the advice for a player who can't
 * collect all. GetCollectResult chooses the route: with inventory_v2 at 0 a CollectAction works
 * out the answer, otherwise a Lua function picked by the building's class. Both routes fill the
 * same CollectResult. AdviceOnStorages stands apart from them and reads the city view and the
 * config.
 */
#include "features/army/CollectHelper.h"

#include "app/root/AppViews.h"
#include "battle/buildings/MineBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/BuildingActions.h"
#include "sync/queue/SyncQueue.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Answer = CollectHelper::CollectResult;
using GlobalConstants::ActionsErrorsCodes;

Ref<CostValueType> CollectHelper::CollectResult::CollectValue() const {
    // The scripts fill Resource as plain text, so it is turned back into the enum here, and
    // callers have to expect null.
    const std::optional<ResourceType> kind = EnumNamed<ResourceType>(Resource);
    return kind ? New<CostValueType>(CollectedAmount, *kind) : nullptr;
}

Answer CollectHelper::GetCollectResult(const MapObject& obj, bool checkLimit) {
    if (ConfigConstants::inventory_v2 == 0)
        return CanCollectAction(obj.Code(), obj.ObjectId(), obj.State(), checkLimit);
    if (dynamic_cast<const SpaceportStorageBuilderMapObject*>(&obj))
        return CanCollectLua(obj.Code(), obj.ObjectId(), checkLimit, "zo.getCollectResultSpaceportStorage");
    if (dynamic_cast<const MineBuilderMapObject*>(&obj))
        return CanCollectLua(obj.Code(), obj.ObjectId(), checkLimit, "zo.getCollectResult");
    // A building of neither class gets the default answer: Result() is true while the amount is 0,
    // so callers have to look at the amount too.
    return {};
}

Answer CollectHelper::CanCollectAction(int32_t code, int32_t objectId, int32_t state, bool checkLimit) {
    const auto collect = New<CollectAction>(code, state, objectId);
    Answer answer{.ActionError = checkLimit ? collect->ExecuteCheckLimit() : collect->ExecuteNoLimit()};
    // Read after the execute call above, so that they reflect its outcome. Without a yield the
    // amount stays 0, but ActionError and Out are still handed on.
    answer.Out = collect->OutValue();
    if (const Ref<CostValueType> yield = collect->CollectValue()) {
        answer.Resource = NameOf(yield->Type);
        answer.CollectedAmount = yield->Value;
    }
    return answer;
}

Answer CollectHelper::CanCollectLua(int32_t code, int32_t objectId, bool checkLimit, std::string_view function) {
    const Dictionary question{{"object_code", code},
                              {"object_id", objectId},
                              {"at", Holder::SyncQueue->ServerTimeSec()},
                              {"check_limit", int32_t(checkLimit)}};
    return Holder::LuaHelper->CallFunction<Answer>(function, LuaHelper::Twice(question.Copy())).value_or(Answer{});
}

// Who has all storages of his command center, at their highest levels, is not sent to build or upgrade one.
std::string CollectHelper::AdviceOnStorages(std::string_view resource) {
    using Read = DictionaryUtils;
    struct Kind {
        std::string_view Resource, ClassId;
        MapObjectList MapView::*Built;
    };
    constexpr Kind kinds[] = {{"minerals", "30400", &MapView::MineralStorages},
                              {"uranium", "30200", &MapView::UraniumStorages},
                              {"gold_ore", "30600", &MapView::GoldOreStorages}};
    const Kind* kind = std::ranges::find(kinds, resource, &Kind::Resource);
    const MapView* base = Holder::AppViews->CityMapView();
    if (kind != std::end(kinds) && base && base->CommandCenter) {
        const Dictionary* center = base->CommandCenter->Properties();
        // A storage without a config item for its next level counts as fully upgraded.
        const auto isAllowed = [&](const Ref<MapObject>& storage) {
            const Dictionary* next = Holder::ConfigQueryHelpers->GetConfigItemByCode(storage->ItemInt("UpgradeTo"));
            return next &&
                   Read::GetIntOrDefault(next, "CommandCenterLevel", 0) <= Read::GetIntOrDefault(center, "level", 0);
        };
        const MapObjectList& built = base->*kind->Built;
        // With 3 built, 3 allowed and a centre of level 7, next levels that need 8 are barred (8
        // <= 7 fails) and the limit text is returned. One storage whose next level needs 7 is
        // enough to get the build message.
        if (std::ssize(built) >= Read::GetIntOrDefault(center, kind->ClassId, 0) &&
            std::ranges::none_of(built, isAllowed))
            return ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::LimitHasBeenReached);
    }
    return L10N::FormatBuildMoreStoragesMessage(Dictionary{{"res", resource}});
}

} // namespace orvanta

#include "features/army/CollectHelper.h"

#include "battle/buildings/MineBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/BuildingActions.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

using Answer = CollectHelper::CollectResult;

Ref<CostValueType> CollectHelper::CollectResult::CollectValue() const {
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
    return {};
}

Answer CollectHelper::CanCollectAction(int32_t code, int32_t objectId, int32_t state, bool checkLimit) {
    const auto collect = New<CollectAction>(code, state, objectId);
    Answer answer{.ActionError = checkLimit ? collect->ExecuteCheckLimit() : collect->ExecuteNoLimit()};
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

} // namespace orvanta

/*
 * Turns questions about the look of a reward into calls of Lua functions and their answers into
 * typed records. All calls go through Ask, so a script that throws costs the caller a missing
 * answer and not an exception.
 */
#include "features/rewards/ResourcesHelper.h"

#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/Describe.h"
#include "features/rewards/OfferRewardWidgetModel.h"
#include "model/world/PassRewardType.h"
#include "net/messages/DroppedItem.h"
#include "scripting/lua/LuaHelper.h"

namespace orvanta {

template <class T> static LuaAnswer<T> Ask(LuaHelper& scripts, std::string_view function, const Dictionary& question) {
    try {
        return scripts.CallFunction<T>(function, LuaHelper::Twice(question.Copy()));
    } catch (...) {
        zoLog::Error("ResourcesHelper", ErrorMessage(std::current_exception()));
        // An empty answer becomes a null Ref for the widget model and an empty optional for the
        // effect data, so callers must test for it.
        return {};
    }
}

Ref<OfferRewardWidgetModel> ResourcesHelper::GetRewardWidgetModel(std::string_view code, PassRewardType type,
                                                                  int32_t count) {
    return Ask<OfferRewardWidgetModel>(_luaHelper, "zo.getRewardWidgetModel",
                                       {{"code", code}, {"type", int32_t(type)}, {"count", count}});
}

Ref<OfferRewardWidgetModel> ResourcesHelper::GetRewardWidgetModel(const Halvex::DroppedItem& item) {
    // A dropped item may have no code; the scripts then get "" and have to go by type and count.
    return GetRewardWidgetModel(item.Code.value_or(""), item.Type, item.Count);
}

std::optional<ResourceReceivedEffectData>
ResourcesHelper::GetMicroPassResourceReceivedEffectData(std::string_view resourceId, int32_t count) {
    return Ask<ResourceReceivedEffectData>(_luaHelper, "zo.getMicroPassResourceReceivedEffectData",
                                           {{"resourceId", resourceId}, {"count", count}});
}

static const RegisteredService<ResourcesHelper> service;

} // namespace orvanta

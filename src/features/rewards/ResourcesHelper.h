/*
 * Gives callers typed answers about rewards without showing them the scripts' function names or
 * dictionaries.
 */
#pragma once

#include "engine/base/Value.h"
#include "model/world/Label.h"

namespace orvanta {

class LuaHelper;
class OfferRewardWidgetModel;

// Naming the underlying type lets the methods take the enum by value without its full definition.
enum class PassRewardType : int32_t;
namespace Halvex {
struct DroppedItem;
}

struct ResourceReceivedEffectData {
    // Described fields are filled by name from the script's answer, so renaming one here means
    // renaming it there.
    std::string ResourceIconId;
    Label ResourceName, Count;
    BOOST_DESCRIBE_CLASS(ResourceReceivedEffectData, (), (ResourceIconId, ResourceName, Count), (), ())
};

class ResourcesHelper { // asks the scripts how rewards look; each answer is none when that fails
public:
    explicit ResourcesHelper(LuaHelper& luaHelper) : _luaHelper(luaHelper) {}

    Ref<OfferRewardWidgetModel> GetRewardWidgetModel(std::string_view code, PassRewardType type, int32_t count);
    Ref<OfferRewardWidgetModel> GetRewardWidgetModel(const Halvex::DroppedItem& item);
    std::optional<ResourceReceivedEffectData> GetMicroPassResourceReceivedEffectData(std::string_view resourceId,
                                                                                     int32_t count);

private:
    // Held by reference, so it must outlive this helper.
    LuaHelper& _luaHelper;
};

} // namespace orvanta

#include "battle/buildings/ShipBuilderMapObject.h"

#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"

namespace orvanta {

std::string ShipBuilderMapObject::GetOurShipID() {
    const Ref<Dictionary> world = StaticDependenciesHolder::LibModel->our_world;
    if (!world || !StaticDependenciesHolder::ConfigLoader->ConfigLoaded()) return "";
    const Value* map = world->Find("map");
    const Dictionary* objects = map ? map->AsDictionary() : nullptr;
    if (!objects) return "";
    for (const auto& [id, object] : *objects) {
        const Dictionary* record = object.AsDictionary();
        const Value* code = record ? record->Find("code") : nullptr;
        const Dictionary* item =
            code ? StaticDependenciesHolder::ConfigQueryHelpers->GetConfigItemByCode(code->ToInt()) : nullptr;
        const Value* classId = item ? item->Find("class_id") : nullptr;
        if (classId && classId->ToInt() == ShipClass) return id;
    }
    return "";
}

} // namespace orvanta

#include "sync/commands/AsteroidActions.h"

#include "config/ConfigConstants.h"
#include "core/values/LineBreaks.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

const OrderedMap<std::string, std::string>& GetAsteroidGUIParamsAction::ResourceToPrefabMapping() {
    static const OrderedMap<std::string, std::string> mapping{
        {"uranium", "999995"},       {"minerals", "999994"},       {"gold_ore", "999984"},
        {"uraniumunable", "999998"}, {"mineralsunable", "999997"}, {"gold_oreunable", "999985"}};
    return mapping;
}

static std::string FittingName(std::string_view name) {
    return Strings::Cut(OnOneLine(name), ConfigConstants::asteroid_rename_max_chars);
}

RenameAsteroidAction::RenameAsteroidAction(int32_t code, int32_t state, int32_t objectId, std::string_view new_name)
    : ObjectCommand(code, state, objectId, 0, {{"new_name", FittingName(new_name)}}) {}

} // namespace orvanta

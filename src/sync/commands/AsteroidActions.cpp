/*
 * Holds the table from resources to prefab codes and makes a new asteroid name fit before it goes
 * into the command.
 */
#include "sync/commands/AsteroidActions.h"

#include "config/ConfigConstants.h"
#include "config/GlobalConstants.h"
#include "core/values/LineBreaks.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

const OrderedMap<std::string, std::string>& GetAsteroidGUIParamsAction::ResourceToPrefabMapping() {
    // Made on the first call and kept, so the reference stays valid. The last three keys are the
    // first three with "unable" behind them.
    static const OrderedMap<std::string, std::string> mapping{
        {"uranium", GlobalConstants::UraniumToCollectPrefabCode},
        {"minerals", GlobalConstants::MineralsToCollectPrefabCode},
        {"gold_ore", GlobalConstants::GoldOreToCollectPrefabCode},
        {"uraniumunable", GlobalConstants::UraniumUnableToCollectPrefabCode},
        {"mineralsunable", GlobalConstants::MineralsUnableToCollectPrefabCode},
        {"gold_oreunable", GlobalConstants::GoldOreUnableToCollectPrefabCode}};
    return mapping;
}

static std::string FittingName(std::string_view name) {
    // The name is put on one line first, so that the limit counts the text as it goes into the
    // command.
    return Strings::Cut(OnOneLine(name), ConfigConstants::asteroid_rename_max_chars);
}

RenameAsteroidAction::RenameAsteroidAction(int32_t code, int32_t state, int32_t objectId, std::string_view new_name)
    : ObjectCommand(code, state, objectId, 0, {{"new_name", FittingName(new_name)}}) {}

} // namespace orvanta

/*
 * Keeps asteroids out of a land preview: the object's code leads to its config item, and a
 * class_id that is in the asteroid list makes the map skip the object.
 */
#include "views/base/PreviewLandVisitMapView.h"

#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/scene/Fields.h"

namespace orvanta {

bool PreviewLandVisitMapView::SkipMapObjectCreate(const Dictionary& objData, int32_t) {
    const Dictionary* item =
        _configQueryHelpers->GetConfigItemByCode(DictionaryUtils::GetIntOrDefault(&objData, "code", 0));
    return std::ranges::count(GlobalConstants::AsteroidClassIds::IdsList,
                              DictionaryUtils::GetIntOrDefault(item, "class_id", 0)) > 0;
}

static const Registered<PreviewLandVisitMapView> registered;

} // namespace orvanta

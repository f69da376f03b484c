/*
 * Declares one static function that takes two dictionaries, ourWorld and deployments, and returns
 * another.
 */
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class WorldHelper {
public:
    static Ref<Dictionary> CreateAttackerWorldForDemoReplay(const Ref<Dictionary>& ourWorld,
                                                            const Ref<Dictionary>& deployments);
};

} // namespace orvanta

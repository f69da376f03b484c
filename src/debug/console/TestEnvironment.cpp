/*
 * Looks the shared asset up by its path at each Get and falls back to a new object, so callers
 * need no null check.
 */
#include "debug/console/TestEnvironment.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"

namespace orvanta {

static const Registered<TestEnvironment> registered;

TestEnvironment::~TestEnvironment() = default;

const TestEnvironment& TestEnvironment::Get() {
    const TestEnvironment* asset = Resources::Load<TestEnvironment>("BuildSettings/TestEnvironment");
    return asset ? *asset : NewObject<TestEnvironment>();
}

} // namespace orvanta

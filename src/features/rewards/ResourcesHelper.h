#pragma once

namespace orvanta {

class ResourcesHelper {}; // pictures and effects of resources

} // namespace orvanta

#include "visuals/bubbles/TargetBubble.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<TargetBubble> registered;

TargetBubble::~TargetBubble() = default;

Vector3 TargetBubble::GetScaleBySize(int32_t size) const {
    // The scales begin with that of one cell.
    constexpr std::array TargetsScales{0.01f, 0.01f, 0.009f, 0.008f, 0.008f};
    return size >= 1 && size <= std::ssize(TargetsScales) ? Vector3{1, 1, 1} * TargetsScales[size - 1] : DefaultScale;
}

} // namespace orvanta

#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Unit;
enum class BUFF_HIGHLIGHT_TYPE_ENUM : int32_t;

// The view of a hero marks the units under his aura.
class IVodedLikeBuffRenderUser {
public:
    virtual void AddUnitsToBuffSystem(const std::vector<Ref<Unit>>& units) = 0;
    virtual void RemoveUnitsFromBuffSystem(const std::vector<Ref<Unit>>& units) = 0;
    virtual void RemoveAllUnitsFromBuffSystem() = 0;
    virtual BUFF_HIGHLIGHT_TYPE_ENUM BuffHiglightType() const = 0;

protected:
    ~IVodedLikeBuffRenderUser() = default;
};

} // namespace orvanta

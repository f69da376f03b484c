#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

class QuestDetails : public RefCounted, public IScrollItemData { // This is a task as the lists show it.
public:
    std::string Name() const override { return {}; }
    std::string GetRewardString() const;
};

} // namespace orvanta

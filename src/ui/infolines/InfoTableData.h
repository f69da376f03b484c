#pragma once

#include "ui/infolines/InfoColumnData.h"

namespace orvanta {

class InfoTableData : public RefCounted {
public:
    static constexpr float DEFAULT_COLUMN_SPACING = 30;

    std::string InfoTableLabel;
    std::optional<float> Spacing; // none: the layout keeps its own
    std::vector<Ref<InfoColumnData>> Values;
};

} // namespace orvanta

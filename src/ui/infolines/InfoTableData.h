#pragma once

#include "ui/infolines/InfoColumnData.h"

namespace orvanta {

class InfoTableData : public RefCounted {
public:
    static constexpr float DEFAULT_COLUMN_SPACING = 30;

    std::string InfoTableLabel;
    // Without a value the layout keeps its own spacing.
    std::optional<float> Spacing;
    std::vector<Ref<InfoColumnData>> Values;

    // Gives none without columns.
    static Ref<InfoTableData> Of(std::vector<Ref<InfoColumnData>> columns, std::string_view label,
                                 float spacing = DEFAULT_COLUMN_SPACING) {
        if (columns.empty()) return nullptr;
        auto table = New<InfoTableData>();
        table->InfoTableLabel = label;
        table->Spacing = spacing;
        table->Values = std::move(columns);
        return table;
    }
};

} // namespace orvanta

/*
 * Carries a small table as shared columns with a label and a spacing, ready for a widget to lay
 * out column by column.
 */
#pragma once

#include "ui/infolines/InfoColumnData.h"

namespace orvanta {

class InfoTableData : public RefCounted {
public:
    static constexpr float DEFAULT_COLUMN_SPACING = 30;

    std::string InfoTableLabel;
    std::optional<float> Spacing; // none: the layout keeps its own
    std::vector<Ref<InfoColumnData>> Values;

    // The result is nullptr for an empty column list, so test it before use; a table made here has
    // a spacing set, 30 unless another is given.
    static Ref<InfoTableData> Of(std::vector<Ref<InfoColumnData>> columns, std::string_view label,
                                 float spacing = DEFAULT_COLUMN_SPACING) { // none without columns
        if (columns.empty()) return nullptr;
        auto table = New<InfoTableData>();
        table->InfoTableLabel = label;
        table->Spacing = spacing;
        table->Values = std::move(columns);
        return table;
    }
};

} // namespace orvanta

#pragma once

#include "model/world/Label.h"
#include "ui/infolines/LineScaleInfoData.h"

namespace orvanta {

struct ProgressInfo {
    // It is the filled part of the bar.
    float Value = 0;
    LineScaleInfoData::ScaleColor Color{};
    BOOST_DESCRIBE_CLASS(ProgressInfo, (), (Value, Color), (), ())
};

// Rows of info windows, as the scripts describe them: a value, or a bar with the present and the next value.
struct FieldInfoModel {
    Label Name;
    std::string Icon;
    Label Value;
    // It is empty when there is nothing to compare.
    std::string ComparisonIcon;
    BOOST_DESCRIBE_CLASS(FieldInfoModel, (), (Name, Icon, Value, ComparisonIcon), (), ())
};

struct LineInfoModel {
    Label Name;
    std::string Icon;
    // The text stands on the bar.
    Label ProgressDescription;
    std::optional<ProgressInfo> Progress, NextProgress;
    std::string ComparisonIcon;
    // The text shows behind the info button.
    Label Description;
    Label SubProgressDescription;
    BOOST_DESCRIBE_CLASS(LineInfoModel, (),
                         (Name, Icon, ProgressDescription, Progress, NextProgress, ComparisonIcon, Description,
                          SubProgressDescription),
                         (), ())
};

} // namespace orvanta

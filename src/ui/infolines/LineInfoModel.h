#pragma once

#include "model/world/Label.h"
#include "ui/infolines/LineScaleInfoData.h"

namespace orvanta {

struct ProgressInfo {
    float Value = 0; // the filled part of the bar
    LineScaleInfoData::ScaleColor Color{};
    BOOST_DESCRIBE_CLASS(ProgressInfo, (), (Value, Color), (), ())
};

// Rows of info windows, as the scripts describe them: a value, or a bar with the present and the next value.
struct FieldInfoModel {
    Label Name;
    std::string Icon;
    Label Value;
    std::string ComparisonIcon; // "": there is nothing to compare
    BOOST_DESCRIBE_CLASS(FieldInfoModel, (), (Name, Icon, Value, ComparisonIcon), (), ())
};

struct LineInfoModel {
    Label Name;
    std::string Icon;
    Label ProgressDescription; // on the bar
    std::optional<ProgressInfo> Progress, NextProgress;
    std::string ComparisonIcon;
    Label Description; // behind the info button
    Label SubProgressDescription;
    BOOST_DESCRIBE_CLASS(LineInfoModel, (),
                         (Name, Icon, ProgressDescription, Progress, NextProgress, ComparisonIcon, Description,
                          SubProgressDescription),
                         (), ())
};

} // namespace orvanta

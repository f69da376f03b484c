#pragma once

#include "model/world/Label.h"

namespace orvanta {

class LineScaleInfoData { // a line of an info card
public:
    enum class ScaleColor : int32_t {
        Red,
        RedIncrease,
        Green,
        GreenIncrease,
        GreenDecrease,
        Blue,
        BlueIncrease,
        Purple,
        PurpleIncrease,
        Minerals,
        MineralsIncrease,
        Yellow,
        YellowIncrease,
        BlueGreen,
        BlueGreenIncrease
    };
    BOOST_DESCRIBE_NESTED_ENUM(ScaleColor, Red, RedIncrease, Green, GreenIncrease, GreenDecrease, Blue, BlueIncrease,
                               Purple, PurpleIncrease, Minerals, MineralsIncrease, Yellow, YellowIncrease, BlueGreen,
                               BlueGreenIncrease)
};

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
    ProgressInfo Progress, NextProgress;
    std::string ComparisonIcon;
    Label Description; // behind the info button
    Label SubProgressDescription;
    BOOST_DESCRIBE_CLASS(LineInfoModel, (),
                         (Name, Icon, ProgressDescription, Progress, NextProgress, ComparisonIcon, Description,
                          SubProgressDescription),
                         (), ())
};

} // namespace orvanta

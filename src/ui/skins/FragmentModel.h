#pragma once

#include "model/world/Label.h"

namespace orvanta {

struct FragmentModel {
    orvanta::Label Label;
    bool Highlight = false, Avalible = false;
    BOOST_DESCRIBE_CLASS(FragmentModel, (), (Label, Highlight, Avalible), (), ())
};

} // namespace orvanta

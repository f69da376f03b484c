#pragma once

#include "model/world/Label.h"

namespace orvanta {

// One segment of a card.
struct FragmentModel {
    orvanta::Label Label; // how many of it there are
    bool Highlight = false, Avalible = false;
    BOOST_DESCRIBE_CLASS(FragmentModel, (), (Label, Highlight, Avalible), (), ())
};

} // namespace orvanta

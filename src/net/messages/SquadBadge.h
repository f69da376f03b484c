#pragma once

#include "net/messages/Message.h"

namespace orvanta {

// Three pictures by name, each with a colour: red x 1000000 + green x 1000 + blue.
struct SquadBadge {
    int32_t DecorColor = 0;
    int32_t BackColor = 0;
    int32_t ImageColor = 0;
    std::optional<std::string> Decor;
    std::optional<std::string> Back;
    std::optional<std::string> Image;
    static constexpr DataName DataNames[] = {{"DecorColor", "dc"}, {"BackColor", "bc"}, {"ImageColor", "ic"},
                                             {"Decor", "d"},       {"Back", "b"},       {"Image", "i"}};

    bool operator==(const SquadBadge&) const = default;
};
BOOST_DESCRIBE_STRUCT(SquadBadge, (), (DecorColor, BackColor, ImageColor, Decor, Back, Image))

} // namespace orvanta

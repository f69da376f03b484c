#pragma once

#include "engine/base/Ref.h"
#include "ui/skins/FragmentModel.h"

namespace orvanta {

struct SegmentedCardData : RefCounted { // a card's picture, and which of its segments are there
    SegmentedCardData(std::string iconId, std::vector<FragmentModel> fragments)
        : IconId(std::move(iconId))
        , Fragments(std::move(fragments)) {}
    std::string IconId;
    std::vector<FragmentModel> Fragments;
};

} // namespace orvanta

#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class RectTransform;

// The contents of the cards of the genetic lab and of the evolution chamber raise these, and the card's tool answers.
struct ZergCardEvents {
    static inline Event<int32_t> UnlockedInfo;         // It tells the class of a zerg or of a building.
    static inline Event<int32_t> EvolutionItemClicked; // It tells the code of a zerg.
    static inline Event<RectTransform&, const std::string&> GeneticLabItemInfo; // It tells the button and its text.
};

} // namespace orvanta

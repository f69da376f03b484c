#pragma once

namespace orvanta {

struct CardItem;
enum class CardType : int32_t;

class CardsHelper { // cards for the screens
public:
    // Those that pass all the filters given
    std::vector<CardItem> GetCards(std::optional<int32_t> cardClassId = {}, std::optional<int32_t> cardCode = {},
                                   std::optional<bool> availableItems = {}, std::optional<CardType> cardType = {},
                                   std::optional<int32_t> ownerClassId = {}, std::optional<int32_t> ownerMapId = {});
};

} // namespace orvanta

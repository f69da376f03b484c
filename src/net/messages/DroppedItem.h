/*
 * Describes one reward as code, type and count, sent as an array in that order.
 */
#pragma once

#include "model/world/PassRewardType.h"
#include "net/messages/Message.h"

namespace orvanta::Halvex {

struct DroppedItem {
    std::optional<std::string> Code;
    PassRewardType Type{};
    int32_t Count = 0;
};
BOOST_DESCRIBE_STRUCT(DroppedItem, (), (Code, Type, Count))

} // namespace orvanta::Halvex

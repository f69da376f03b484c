#pragma once

namespace orvanta {

enum class BudgetType : int32_t { Resource = 0 }; // what a part of a frame's time was spent on

class FrameBudgetManager {
public:
    static bool BudgetUsedInMS(BudgetType type, std::string_view code, float milliseconds); // false: none is left
};

} // namespace orvanta

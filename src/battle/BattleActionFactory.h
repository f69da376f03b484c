/*
 * Answers whether a name is that of a battle action.
 */
#pragma once

namespace orvanta {

class BattleActionFactory {
public:
    bool IsBattleAction(std::string_view name) const;
};

} // namespace orvanta

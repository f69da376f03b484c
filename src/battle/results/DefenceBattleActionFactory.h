#pragma once

namespace orvanta {

class DefenceBattleActionFactory {}; // makes the command that saves a defence

} // namespace orvanta

#pragma once

namespace orvanta {

class TasksHelper {}; // lists of quests

} // namespace orvanta

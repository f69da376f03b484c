#pragma once

namespace orvanta {

class GameLogDumpGenerator {}; // the log as a support request carries it

} // namespace orvanta

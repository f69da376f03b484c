#pragma once

namespace orvanta {

class FluentSender {}; // battle statistics for the log collector

} // namespace orvanta

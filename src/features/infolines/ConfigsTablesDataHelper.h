#pragma once

namespace orvanta {

class ConfigsTablesDataHelper {}; // tables of the configuration for the screens

} // namespace orvanta

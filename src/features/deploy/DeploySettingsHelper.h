#pragma once

namespace orvanta {

class DeploySettingsHelper {}; // how units are put into a battle

} // namespace orvanta

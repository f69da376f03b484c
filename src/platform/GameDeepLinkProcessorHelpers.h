#pragma once

namespace orvanta {

class GameDeepLinkProcessorHelpers {}; // what the actions of links need

} // namespace orvanta

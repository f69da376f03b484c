#pragma once

namespace orvanta {

class WebViewHelper {}; // web pages inside the game

} // namespace orvanta

#pragma once

namespace orvanta {

class UwpHelper {}; // services of the Windows Store

} // namespace orvanta

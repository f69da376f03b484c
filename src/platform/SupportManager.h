#pragma once

namespace orvanta {

class SupportManager {}; // sends support requests

} // namespace orvanta

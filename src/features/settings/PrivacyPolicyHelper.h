#pragma once

namespace orvanta {

class PrivacyPolicyHelper {}; // whether the notice was accepted

} // namespace orvanta

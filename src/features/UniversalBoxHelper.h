#pragma once

namespace orvanta {

class UniversalBoxHelper {}; // boxes and what is in them

} // namespace orvanta

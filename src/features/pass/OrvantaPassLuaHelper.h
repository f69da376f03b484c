#pragma once

namespace orvanta {

class OrvantaPassLuaHelper {}; // the pass as scripts see it

} // namespace orvanta

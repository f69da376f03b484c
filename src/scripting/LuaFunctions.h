#pragma once

namespace orvanta {

class LuaFunctions {}; // calls the functions of scripts by name

} // namespace orvanta

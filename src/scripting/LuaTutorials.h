#pragma once

namespace orvanta {

class LuaTutorials {}; // runs the tutorials that scripts describe

} // namespace orvanta

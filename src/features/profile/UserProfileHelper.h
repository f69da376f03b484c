#pragma once

namespace orvanta {

class UserProfileHelper {}; // profiles of players

} // namespace orvanta

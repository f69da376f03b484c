#pragma once

namespace orvanta {

class HalvexGameChatClient {}; // chat calls to the realtime server

} // namespace orvanta

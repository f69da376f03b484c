#pragma once

namespace orvanta {

class ShareReplayTool { // gives a replay to the squad's chat, or out of the game
public:
    static bool IsShareReplayEnabled();
};

} // namespace orvanta

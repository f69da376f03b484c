/*
 * Declares separate ways to clear the squad's and the global chat history.
 */
#pragma once

namespace orvanta {

class HalvexGameChat {
public:
    void ClearSquadChatHistory();
    void ClearGlobalChatHistory();
};

} // namespace orvanta

#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class ChatMessage;

// What the chat service asks of a screen that shows the squad's chat. Messages are newest first.
class ISquadChat {
public:
    using Messages = std::vector<Ref<ChatMessage>>;

    virtual bool SquadChatIsAvailable() const = 0; // it is shown now
    virtual void SquadChatMarkNeedToRefresh() = 0; // when it is shown again
    virtual bool SquadChatMessageAllowedBuyFilters(const ChatMessage& msg) const = 0;
    virtual void SquadChatJumpTo(int32_t index) = 0;
    virtual void SquadChatScrollTo(int32_t index) = 0;
    virtual void SquadChatStepUp() = 0; // a row came in on top, and those in view stay where they are
    virtual void SquadChatMessageFadeout(const Ref<ChatMessage>& msg) = 0;
    virtual void OnlineUpdated(const std::string& uid, bool ourMessageHandled) = 0;
    virtual void RefreshSquadChat(Messages messages, Callback<void()> callback) = 0; // called once the rows are there

protected:
    ~ISquadChat() = default;
};

class IGlobalChat { // the same for the chat of all players
public:
    using Messages = std::vector<Ref<ChatMessage>>;

    virtual bool GlobalChatIsAvailable() const = 0;
    virtual void GlobalChatMarkNeedToRefresh() = 0;
    virtual void GlobalChatJumpTo(int32_t index) = 0;
    virtual void GlobalChatScrollTo(int32_t index) = 0;
    virtual void GlobalChatStepUp() = 0;
    virtual void RefreshGlobalChat(Messages messages, Callback<void()> callback) = 0;

protected:
    ~IGlobalChat() = default;
};

} // namespace orvanta

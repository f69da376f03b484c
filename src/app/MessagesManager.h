#pragma once

namespace orvanta {

enum class MessageDetailsType : int32_t { Normal = 0, Critical = 1 };

class MessagesManager { // floating messages over the game
public:
    void ShowMessage(std::string_view msg, MessageDetailsType type);
};

} // namespace orvanta

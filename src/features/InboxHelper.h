#pragma once

namespace orvanta {

class InboxMessage;

class InboxHelper {
public:
    std::string GetInfo(const InboxMessage* message); // the text that is shown; "" without a message
};

} // namespace orvanta

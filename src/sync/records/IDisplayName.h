#pragma once

namespace orvanta {

// A record that shows names of players. One that it does not have is "".
class IDisplayName {
public:
    virtual ~IDisplayName();
    virtual std::string GetDisplayName() const { return ""; }
    virtual std::string GetDisplayAttackerName() const { return ""; }
    virtual std::string GetDisplayDefenderName() const { return ""; }
};

} // namespace orvanta

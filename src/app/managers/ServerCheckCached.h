#pragma once

namespace orvanta {

// Whether a server's address begins with one of these. The first answer holds until Reset, whatever is asked later.
class ServerCheckCached {
public:
    explicit ServerCheckCached(std::vector<std::string> urls) : _urls(std::move(urls)) {}
    bool Satisfied(std::string_view serverUrl);
    void Reset() { _result.reset(); }

private:
    std::vector<std::string> _urls;
    std::optional<bool> _result;
};

} // namespace orvanta
